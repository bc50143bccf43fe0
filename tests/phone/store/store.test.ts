import { expect, test, vi } from 'vitest';
import { useStore } from '@phone/store';
import { startPhone } from '../startPhone';

const clerks = { code: 200, datas: { list: [{ clerk_id: '8', clerk_truename: '李四' }] } };

test.each([
  [{ is_clerk: '1' }, ['all', '8']],
  [{ is_clerk: '2', lock_customer: '1' }, ['all', '8']],
  [{ is_clerk: '2', lock_customer: '0' }, ['8']],
])('%o may list by the clerks %o', async (currentStore, ids) => {
  const phone = startPhone({ 'clerk/list': clerks });
  const store = useStore();
  store.setCurrentStore(currentStore);
  await store.getClerkList();
  await store.getClerkList();
  expect(store.clerk_list.map((column) => column.map(({ clerk_id }) => clerk_id))).toEqual([ids]);
  await store.getClerkList(true);
  expect(phone.requests).toHaveLength(2);
});

test.each([[[{ 1: '零售' }, { 21: '标准订单' }]], [{ 1: '零售', 21: '标准订单' }]])(
  'order types are a map, whether they come as %o',
  async (datas) => {
    startPhone({ 'fnn=form_type': { code: '200', datas } });
    const store = useStore();
    await store.loadFormTypeMap();
    expect(store.formTypeMap).toEqual({ 1: '零售', 21: '标准订单' });
  },
);

test('a refusal is no user', async () => {
  let datas: object = { userid: '7' };
  startPhone({ setcenter: () => ({ code: 400, datas }) });
  const store = useStore();
  await store.loadUserData();
  datas = { error: '无权限' };
  await store.loadUserData();
  expect(store.currentUser).toEqual({ userid: '7' });
});

const tree = [{ value: '1', label: '东岚省', children: [] }];

test.each([
  ['[]', 1],
  ['[{"value"', 1],
  [JSON.stringify(tree), 0],
])('with the stored regions %s, %i request is sent', async (city, count) => {
  const phone = startPhone(
    { 'https://shop.example/api/area': { code: 200, datas: tree } },
    { city, comHost: 'https://shop.example/' },
  );
  const store = useStore();
  await store.loadCity();
  await store.loadCity();
  expect([store.city, phone.requests.length]).toEqual([tree, count]);
  expect(phone.storage.getItem('city')).toBe(JSON.stringify(tree));
});

test('the wait for another code ends by itself', () => {
  vi.useFakeTimers();
  startPhone();
  const store = useStore();
  store.startCount(60);
  vi.advanceTimersByTime(58_000);
  expect(store.second).toBe(2);
  store.startCount(2);
  vi.advanceTimersByTime(1000);
  expect(store.second).toBe(1);
  vi.advanceTimersByTime(5000);
  expect([store.second, vi.getTimerCount()]).toEqual([0, 0]);
  vi.useRealTimers();
});
