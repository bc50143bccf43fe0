import { until } from '@tests/fixtures/until';
import { beforeEach, expect, test } from 'vitest';
import { buildConfig } from '@phone/comm/buildConfig';
import type { OrderGoodsLine, OrderRecord } from '@phone/comm/orders/records';
import type { Confirm } from '@phone/components/frames/confirm';
import { OrderCenterModel } from '@phone/pages/orderCenter/OrderCenterModel';
import { OrderFactoryModel } from '@phone/pages/orderFactory/OrderFactoryModel';
import { OrderWantModel } from '@phone/pages/orderWantKX/OrderWantModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { fieldsOf, startPhone } from '../startPhone';

const page = (list: object[] = []) => ({ code: 200, datas: { list, pagination: { totalpage: 1 } } });
const replies = {
  'fnn=list': page([{ order_id: '1' }]),
  'fnn=getnum': { code: 200, datas: { 1: '3', 2: '4', 3: '1', is_pre_order: '2', '000': '5', all_pre: '9' } },
  upedit: { code: 200, datas: '好' },
  backedit: { code: 200, datas: '好' },
  'fnn=delete': { code: 200, datas: '订单删除成功' },
  'orders/list': page(),
  'orders/getnum': { code: 200, datas: { storeConfirm_order: '2', 2: 1, 10: 3, all: 8 } },
  storeconfirm: { code: 200, datas: '订单确认成功' },
  'clerk/list': { code: 200, datas: { list: [] } },
};

let phone: TestPhone;
beforeEach(() => {
  phone = startPhone(replies, { key: 'k', erpHost: 'https://shop.example/' });
  useStore().$patch({
    currentUser: { is_clerk: '2', clerk_id: 'c1' },
    currentStore: { is_clerk: '2', clerk_id: 'c1' },
  });
});

const sent = (part: string) => phone.requests.filter(({ url }) => url.includes(part)).map((wish) => fieldsOf(wish));
const order = (order_state: string, add_userid = 'c1') =>
  ({ order_id: '7001', order_sn: 'D1', order_state, add_userid }) as OrderRecord;

/** Agrees to every question. */
const asked: [string, boolean?][] = [];
const confirm: Confirm = {
  show: (text, answer, showCancel) => {
    asked.push([text, showCancel]);
    void answer?.();
  },
};
beforeEach(() => void (asked.length = 0));

test('the store’s orders: intentions are counted twice or not at all', async () => {
  const model = new OrderCenterModel(phone.pages.top!);
  expect(model.countOf(1)).toBe(0);
  await model.counts.load();
  expect([1, 2, '000', 6].map((tab) => model.countOf(tab))).toEqual([5, 4, 5, 0]);
  model.counts.values = { 1: '3' };
  expect(model.countOf(1)).toBe(0);
  phone.answer = () => ({ code: 400, datas: { error: '系统繁忙' } });
  await model.counts.load();
  expect([model.countOf(1), phone.toasts]).toEqual([0, ['系统繁忙']]);
});

test.each([
  ['an intention', '1', '', '', '订单 D1 操作 提交?', [{ editid: '7001', staten: 2 }]],
  ['a build of any store', '2', '', '', '请到PC端打开方案数据验证后,再量尺', []],
  ['a build of the advancing store', '3', '125', '125', '订单 D1 操作 下单?', [{ editid: '7001', staten: 4 }]],
])('%s moves on where it may', async (_what, state, store_id, advancing_store_id, question, wishes) => {
  const before = { ...buildConfig };
  Object.assign(buildConfig, { store_id, advancing_store_id });
  new OrderCenterModel(phone.pages.top!).forward(order(state), confirm);
  await until(() => expect(sent('upedit')).toMatchObject(wishes));
  expect(asked).toEqual([[question, wishes.length ? undefined : false]]);
  Object.assign(buildConfig, before);
});

test('who sends an order on reads whose it is, and which of its windows the shop can’t make', () => {
  const lines = ['1', '4'].map((check_type, i) => ({ goods_sn: `D1-0${i + 1}`, check_type }) as OrderGoodsLine);
  const next = { ...order('1'), buyer_name: '赵桂兰', extend_order_goods: lines };
  new OrderCenterModel(phone.pages.top!).forward(next, confirm);
  const question = '子订单 D1-02 限制未通过，可能无法制作！订单 D1 操作 提交?\n顾客：赵桂兰';
  expect(asked).toEqual([[question, undefined]]);
});

test('nothing of somebody else’s order is sent', () => {
  const model = new OrderCenterModel(phone.pages.top!);
  model.forward(order('1', 'c2'), confirm);
  model.remove(order('1', 'c2'), confirm);
  model.askBack(order('2', 'c2'));
  expect([asked, model.back]).toEqual([[], null]);
});

test('an order goes back with a reason, once', async () => {
  const model = new OrderCenterModel(phone.pages.top!);
  model.askBack(order('2'));
  expect([model.back!.title, await model.sendBack(), phone.toasts]).toEqual([
    '确认订单 D1 操作 反提交?',
    false,
    ['请输入驳回留言'],
  ]);
  model.back!.reject_message = '尺寸不对';
  expect(await Promise.all([model.sendBack(), model.sendBack()])).toEqual([true, false]);
  expect(sent('backedit')).toMatchObject([{ staten: 1, reject_message: '尺寸不对' }]);
  model.askBack(order('6'));
  expect([await model.sendBack(), sent('backedit')[1]!.staten]).toEqual([true, 0]);
});

test('a step of an order has its page loaded again, not the whole list', async () => {
  const model = new OrderCenterModel(phone.pages.top!);
  const pages = [[order('1')], [{ ...order('1'), order_id: '7002' }]];
  phone.answer = (wish) => {
    const list = pages[Number(fieldsOf(wish).currentPage) - 1];
    return { code: 200, datas: wish.url.includes('fnn=list') ? { list, pagination: { totalpage: 2 } } : '好' };
  };
  await model.list.next();
  await model.list.next();
  model.forward(order('1'), confirm);
  await until(() => expect(sent('fnn=list').map(({ currentPage }) => currentPage)).toEqual([1, 2, 1]));
});

test('after a lost answer the row says where the order is', async () => {
  const model = new OrderCenterModel(phone.pages.top!);
  model.list.rows = [order('1'), { ...order('1'), order_id: '7002' }];
  phone.answer = ({ url }) => (url.includes('getone') ? { code: 200, datas: order('2') } : new Error('网络连接失败'));
  model.forward(order('1'), confirm);
  await until(() => expect(model.list.rows.map(({ order_state }) => order_state)).toEqual(['2', '1']));
  expect(phone.toasts.slice(0, 2)).toEqual(['网络连接失败', expect.stringContaining('已是“未量尺”')]);
});

test('after a lost answer to its deletion an order isn’t left in the list', async () => {
  const model = new OrderCenterModel(phone.pages.top!);
  phone.answer = () => page([order('1')]);
  await model.list.next();
  phone.answer = ({ url }) => (url.includes('fnn=list') ? page() : new Error('网络连接失败'));
  model.remove(order('1'), confirm);
  await until(() => expect(model.list.isEmpty).toBe(true));
});

test('the detail has the list loaded anew, without the search', async () => {
  const model = new OrderCenterModel(phone.pages.top!);
  model.list.search = { address: '湖' };
  model.onShow();
  expect(sent('fnn=list')).toEqual([]);
  phone.pages.setOptions(phone.pages.top!, { refresh: '1' });
  model.onShow();
  model.onShow();
  await until(() => expect(model.list.rows).toHaveLength(1));
  const everything = { currentPage: 1, order_state: 'all', client_type: '3dsysapp', key: 'k' };
  expect(sent('fnn=list')).toEqual([everything]);
  model.list.search = { address: '湖' };
  model.showNew(); // nor is a new order hidden by it
  expect(sent('fnn=list')).toEqual([everything, everything]);
});

test('intentions: clerks count their own, after each page', async () => {
  const model = new OrderWantModel(phone.pages.top!);
  await model.onLoad();
  await until(() => expect(model.countOf('is_pre_order')).toBe(2));
  expect(['all_pre', 'app_submit', '0'].map((tab) => model.countOf(tab))).toEqual([9, 5, 5]);
  expect([sent('fnn=list')[0]!.order_state, sent('fnn=getnum')]).toEqual([
    'is_pre_order',
    [{ is_pre_order: 1, is_clerk: 'c1', key: 'k' }],
  ]);
});

test('the factory’s orders by state and by the store’s word', async () => {
  const model = new OrderFactoryModel();
  for (const tab of ['storeConfirm_1', 'order_000', 'all']) {
    model.changeTab(tab);
    await until(() => expect(model.list.isLoading).toBe(false));
  }
  const common = { currentPage: 1, erpservice: 1, key: 'k' };
  expect(sent('orders/list')).toEqual([
    { ...common, storeConfirm_order: '1' },
    { ...common, order_state: '000' },
    { ...common, order_state: 'all' },
  ]);
  const tabs = ['all', 'storeConfirm_1', 'storeConfirm_2', 'order_10', 'order_12'];
  expect(tabs.map((tab) => model.countOf(tab))).toEqual([0, 2, 1, 3, 0]);
  model.askConfirm({ order_id: '9' } as OrderRecord);
  expect(await model.confirm('可以生产')).toBe(true);
  expect(sent('storeconfirm')).toMatchObject([{ id: '9', storeConfirm_comment: '可以生产', erpservice: 1 }]);
});
