import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { flashvars, type Flashvars } from '@edit/framework/session/flashvars';
import { InitDWCommand } from '@edit/workflow/InitDWCommand';
import { openSession, type Session } from '@tests/fixtures/session';
import { afterEach, describe, expect, test, vi } from 'vitest';

afterEach(() => void vi.useRealTimers());

/** Starts again with what an earlier page has stored. */
function start(session: Session, stored: Record<string, string>, boot: Partial<Flashvars> = {}): void {
  for (const [key, text] of Object.entries(stored)) StorageUtil.local.setItem(key, text);
  session.presenter.execute(new InitDWCommand({ ...flashvars, store_id: '125', ...boot }));
}

test('an empty plan and the placeholder fills are there, and nothing can be undone', () => {
  const { config, presenter, alerts } = openSession();
  expect(config.project.data).toMatchObject({ emptyParts: true, needSave: false, orderState: 1 });
  expect(config.project.data!.label).toMatch(/^新建方案/);
  expect([config.profile.glasses.keys(), config.profile.yarns.keys(), config.profile.gauzes.keys()]).toEqual([
    ['900'],
    ['901'],
    ['902'],
  ]);
  expect([config.store.data?.storeID, config.modeling.data, alerts]).toEqual(['125', config.modeling.empty, []]);
  expect([presenter.undoable, presenter.redoable]).toEqual([false, false]);
});

test('without a store the user is told, and the start goes on', () => {
  const { config, alerts } = openSession({ store_id: '0' });
  expect(alerts).toMatchObject([{ title: '错误：', msg: '缺少厂家ID', buttons: [{ label: '确定' }] }]);
  expect([config.store.data, config.project.data === null]).toEqual([null, false]);
});

test('ids and addresses are brought into one form', () => {
  const { config } = openSession({
    plan_id: 'undefined',
    orderid: '31',
    brand_id: '0',
    sys_id: '',
    erpHost: 'erp.test\\shop',
    runMode: 'erp',
    permission: 1,
    offical: 'https://evil.test',
  });
  expect([config.project.projectID, config.order.orderID, config.brand.brandID, config.bom.bomID]).toEqual([
    '',
    '31',
    null,
    null,
  ]);
  expect([config.erpHost, config.runMode, config.permission, config.offical]).toEqual([
    'http://erp.test/shop/',
    'erp',
    true,
    '',
  ]);
});

test('what the opening page has left counts before the address, for this session only', () => {
  vi.useFakeTimers();
  const session = openSession();
  start(session, { brand_id: '9' }, { brand_id: '5' });
  expect(session.config.brand.brandID).toBe('9');
  vi.advanceTimersByTime(3000);
  expect(StorageUtil.local.getItem('brand_id')).toBeNull();
});

describe('preferences', () => {
  const first = { successiveRuler: false, shortKeyEnabled: true, maxHistoryLength: 10 };
  const fonts = { sizeRuler: 70, sizeLeaf: 30, sizeCorner: 40, sizeMemo: 80, sizeBale: 50, sizeGlass: 30 };
  test.each([
    ['stored', { data: { shortKeyEnabled: false, maxHistoryLength: 3, fonts: { sizeRuler: 0, sizeLeaf: 44 } } }],
    ['without data', {}],
    ['unreadable', '{"data'],
  ])('%s', (kind, stored) => {
    const session = openSession();
    start(session, { [DesignConsts.TITLE]: typeof stored === 'string' ? stored : JSON.stringify(stored) });
    const changed = kind === 'stored';
    expect(session.config).toMatchObject({
      ...first,
      ...(changed && { shortKeyEnabled: false, maxHistoryLength: 3 }),
      fonts: { ...fonts, ...(changed && { sizeLeaf: 44 }) },
    });
    expect(session.presenter.queue.maxHistoryLength).toBe(changed ? 3 : 10);
  });
});
