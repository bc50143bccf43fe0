import { enableAutoUnmount } from '@vue/test-utils';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { reactive } from 'vue';
import { PagedList } from '@phone/comm/PagedList';
import PagedRows from '@phone/components/lists/PagedRows.vue';
import BaseItemKX from '@phone/components/orders/BaseItemKX.vue';
import ItemKX from '@phone/components/orders/ItemKX.vue';
import { useStore } from '@phone/store';
import { startPhone } from '../startPhone';
import { mountPage, press } from './mountPage';

enableAutoUnmount(afterEach);
afterEach(() => void vi.unstubAllGlobals());

type Change = Pick<IntersectionObserverEntry, 'isIntersecting'>;
/** Tells the list where its end is. */
let report: (changes: Change[]) => void;

beforeEach(() => {
  startPhone();
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(tell: typeof report) {
        report = tell;
      }
      observe(): void {}
      unobserve(): void {}
      disconnect(): void {}
    },
  );
});

const PAGE = 40;

function createList() {
  const ask = vi.fn(async ({ currentPage }: { currentPage?: unknown }) => {
    const list = Array.from({ length: PAGE }, (_none, i) => ({ id: (Number(currentPage) - 1) * PAGE + i }));
    return { data: { code: 200, datas: { list, pagination: { totalpage: 9 } } } };
  });
  return { ask, list: reactive(new PagedList<{ id: number }>({ ask })) as PagedList<{ id: number }> };
}

test('what comes later leaves the rows before it alone', async () => {
  const { list } = createList();
  const draw = vi.fn(({ row, index }: { row: { id: number }; index: number }) => `${index}:${row.id} `);
  const wrapper = await mountPage(PagedRows, { list }, { default: draw });
  for (const count of [1, 2, 3]) {
    await list.next();
    await wrapper.vm.$nextTick();
    expect(draw).toHaveBeenCalledTimes(count * PAGE);
  }
  expect(wrapper.text()).toContain('119:119');
});

test('the last word on where the end is holds', async () => {
  const { ask, list } = createList();
  await mountPage(PagedRows, { list }, { default: () => 'x' });
  report([{ isIntersecting: true }, { isIntersecting: false }]);
  expect(ask).not.toHaveBeenCalled();
  report([{ isIntersecting: false }, { isIntersecting: true }]);
  expect(ask).toHaveBeenCalledTimes(1);
});

test.each([
  ['one of a project', [{ id: '1', planname: 'A窗' }, { id: '2' }], '删除项目 新居 中的方案 A窗 不可恢复,请谨慎操作'],
  ['a plan alone', [{ id: '1', planname: 'A窗' }], '删除方案 A窗 不可恢复,请谨慎操作'],
])('a card says what goes with it: %s', async (_what, same_level_projects, content) => {
  const phone = startPhone();
  useStore().currentUser = { is_clerk: '1' };
  await mountPage(BaseItemKX, { item: { id: '1', file_name: '新居', same_level_projects } });
  await press('删除');
  expect(phone.questions).toEqual([{ content }]);
});

test.each([
  ['plan', { id: '1', is_del: '1' }, []],
  ['order_center', { rec_id: '1', is_del: '1' }, ['恢复']],
])('what is deleted of a record of the kind "%s" offers nothing that can’t be done', async (type, item, labels) => {
  startPhone();
  const wrapper = await mountPage(ItemKX, { type, item });
  expect(wrapper.findAll('footer button').map((button) => button.text())).toEqual(labels);
});
