import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoticeData } from '@edit/framework/messages/NoticeData';
import { openSession } from '@tests/fixtures/session';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('a burst of notices reaches the panel as one sorted list', () => {
  const { logics, views } = openSession();
  const shown: string[] = [];
  const setData = (rows: readonly object[]): void =>
    void shown.push((rows as { label: string; message: string }[]).map((row) => row.label + row.message).join());
  views.setPanel('notice', { visible: false, currentState: 'packup', reset: () => {}, setVisible: () => {}, setData });
  for (const [message, type, sort] of [
    ['a', 'info', 10],
    ['b', 'warnErr', 1],
    ['c', 'error', 10],
  ] as const) {
    logics.notice.tip(Object.assign(new NoticeData(null, message, type), { sort }));
    vi.advanceTimersByTime(29);
  }
  expect([shown, views.notice!.visible]).toEqual([[], true]);
  vi.advanceTimersByTime(1);
  expect(shown).toEqual(['!!b,×c,-a']);
});

test.each([
  [[], ''],
  [['3'], '3'],
  [['4', '3'], '[3,4]'],
])('a notice about a leaf names the modules of its sashes: %j', (bales, text) => {
  const { logics } = openSession();
  const leaf = new PartLeafData({ code: PartCode.LEAF, label: '扇' });
  vi.spyOn(PartUtil, 'retrieveFansByLeaf').mockReturnValueOnce(bales.map((bale) => ({ bale })) as never);
  expect(logics.notice.getBale(new NoticeData(leaf))).toBe(`名称：扇模块编号：${text}`);
});
