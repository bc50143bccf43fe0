import { until } from '@tests/fixtures/until';
import { beforeEach, expect, test, vi } from 'vitest';
import { fillMain, sendForm, toMainWish } from '@phone/comm/orders/detailForms';
import type { OrderGoodsLine, OrderRecord } from '@phone/comm/orders/records';
import { SideIntention } from '@phone/comm/orders/SideIntention';
import { SideOrders } from '@phone/comm/orders/SideOrders';
import { countWant } from '@phone/comm/orders/wantCounts';
import { askOrders } from '@phone/comm/orders/askOrders';
import { appConfig } from '@phone/comm/appConfig';
import type { PageFrame } from '@phone/components/frames/pageFrame';
import { OrderDetailModel } from '@phone/pages/orderDetail/OrderDetailModel';
import { ScanWinModel } from '@phone/pages/scanWin/ScanWinModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { fieldsOf, startPhone } from '../startPhone';

const ok = (datas: unknown) => ({ code: 200, datas });
const order = {
  order_id: '7001',
  order_sn: 'D1',
  order_state: '2',
  store_id: '125',
  extend_order_common: { house_imgarr: ['a.jpg'], area: '东岚省 岚城市 湖东区', street: '滨湖路10号' },
} as OrderRecord;
const record = { order_id: '7001' };

let phone: TestPhone;
/** By a part of the address; later ones first. */
let replies: Record<string, unknown>;
beforeEach(() => {
  phone = startPhone({}, { key: 'k', erpHost: 'https://erp.shop.example/', comHost: 'https://com.shop.example/' });
  replies = {
    'fnn=list': ok({ list: [record], pagination: { current: 1, total: 3, totalpage: 3 } }),
    'fnn=getnum': ok({ 2: '4', 3: 1, '000': 5, all_pre: 99, is_pre_order: '2' }),
    getone: ok(order),
    getList: ok([]),
    getDesignList: ok({ list: [{ id: '1' }], pagination: { current: 1, total: 1 } }),
  };
  phone.answer = (wish) => Object.entries(replies).findLast(([part]) => wish.url.includes(part))?.[1] ?? ok('好');
  useStore().$patch({
    currentUser: { is_clerk: '2', clerk_id: 'c1', is_storeorder: '2' },
    currentStore: { is_clerk: '2' },
  });
});

const sent = (part: string) => phone.requests.filter(({ url }) => url.includes(part)).map((wish) => fieldsOf(wish));
const questions: string[] = [];
const frame = {
  showAlert: (message: string, _title: string, answer: (sure: boolean) => void) => {
    questions.push(message);
    answer(true);
  },
  hideAlert: () => {},
} as unknown as PageFrame;

test('a search looks everywhere, and the next tab forgets it', async () => {
  const orders = new SideOrders({
    listType: 'orderWant',
    tabs: appConfig.orderWantMap,
    tab: 'app_submit',
    searchTab: 'all_pre',
    ask: (fields) => askOrders('list', fields),
    askCounts: (ownOnly) => askOrders('getnum', { ...ownOnly, is_pre_order: '1' }),
    countOf: (counts, tab) => countWant(counts, tab, true),
  });
  const day = '2027-01-05';
  orders.search({ buyer_name: '周', order_sn: '', settimearr: [day, day] });
  await until(() => expect(orders.numMap).toEqual({ all_pre: 12, is_pre_order: 2, app_submit: 5, 0: 5 }));
  await orders.select();
  const common = { currentPage: 1, order_state: 'all_pre', key: 'k' };
  expect(sent('fnn=list')).toEqual([{ ...common, buyer_name: '周' }, common]);
  expect(sent('fnn=getnum')[0]).toEqual({ is_pre_order: '1', clerk_id: 'c1', key: 'k' });

  // Counts that never came are asked for again, once the network is back.
  const asked = sent('fnn=getnum').length;
  orders.counts.retry();
  replies['fnn=getnum'] = new Error('no network');
  await orders.counts.load();
  orders.counts.retry();
  await until(() => expect(sent('fnn=getnum')).toHaveLength(asked + 2));
});

const open = async (from: string, layout: 'landscape' | 'portrait' = 'landscape'): Promise<OrderDetailModel> => {
  phone.pages.open('pages/orderDetail/orderDetail', { id: '7001', from });
  const model = new OrderDetailModel(phone.pages.top!, layout);
  await model.onLoad();
  return model;
};

test.each([
  ['', 'landscape', true, true],
  ['orderWant', 'landscape', false, false],
  ['工厂订单', 'landscape', false, false],
  ['工厂订单', 'portrait', true, false],
] as const)(
  'an order from the list "%s" in %s can be edited: %s, moved on: %s',
  async (from, layout, edit, forward) => {
    const model = await open(from, layout);
    expect([model.canEdit, model.mayForward]).toEqual([edit, forward]);
    expect(phone.requests.at(-1)!.url).toMatch(
      from === '工厂订单' && layout === 'landscape' ? /^https:\/\/com/ : /^https:\/\/plat/,
    );
  },
);

test('an order in work is cancelled, any other one deleted; the lists hear of both', async () => {
  const heard = vi.fn();
  phone.events.on('update', heard);
  const model = await open('门店订单');
  model.remove(frame);
  await until(() => expect(heard).toHaveBeenCalledTimes(1));
  expect(sent('upedit')).toMatchObject([{ staten: '000', erpapi: 'https://erp.shop.example/' }]);
  replies.getone = ok({ ...order, order_state: '4' });
  await model.getOrderOneInfo();
  replies['fnn=delete'] = { code: 400, datas: { error: '不能删除' } };
  model.remove(frame);
  await until(() => expect(phone.toasts.at(-1)).toBe('不能删除'));
  expect(phone.pages.opened).toHaveLength(2);
  replies['fnn=delete'] = ok('');
  model.remove(frame);
  await until(() => expect(phone.pages.opened).toHaveLength(1));
  expect(questions.slice(-3)).toEqual(['是否要取消订单-D1', ...Array(2).fill('删除订单-D1,删除后不可恢复')]);
});

test('after a lost answer the page says where the order is', async () => {
  const model = await open('门店订单');
  replies.upedit = new Error('网络连接失败');
  replies.getone = ok({ ...order, order_state: '3' });
  await model.forward(frame);
  await until(() => expect(model.orderDetailInfo!.order_state).toBe('3'));
});

test('a photo that doesn’t arrive changes nothing', async () => {
  const model = await open('门店订单');
  phone.images = ['_doc/gone.jpg']; // can't be made smaller, and goes as it is
  for (const reply of [new Error('网络连接失败'), { code: 400, datas: { error: '图片过大' } }, 'no JSON']) {
    replies.imgup = reply;
    await model.onOpenFile();
    expect(model.imgs).toEqual(['a.jpg']);
  }
  replies.imgup = ok(['a.jpg', 'b.jpg']);
  await model.onOpenFile();
  expect([model.photoUrls.length, phone.toasts.filter((text) => text === '图片过大').length]).toEqual([2, 1]);
  expect(phone.toasts.at(-1), 'it stands below the windows, out of sight').toBe('上传成功');
});

test('an edit form leaves regions alone that it doesn’t know', () => {
  const wish = toMainWish(fillMain(order), order, ['', '', ''], ['10', '101', '10101']);
  expect(wish).not.toHaveProperty('area_arr');
  expect(wish).toMatchObject({ province_id_s: '10', area_arr_s: ['10', '101', '10101'], addr_info: '滨湖路10号' });
  const bare = { ...order, extend_order_common: {} };
  expect(toMainWish(fillMain(bare), bare, ['', '', ''], [])).toMatchObject({ area_arr: ['', '', ''], province_id: '' });
});

test.each([
  [ok(''), 'accepted', '订单信息修改成功'],
  [{ code: 400, datas: { error: 'x' } }, 'refused', '订单信息修改失败'],
  [new Error('网络连接失败'), null, '网络连接失败'],
])('an edit form with the answer %o is %s', async (reply, outcome, text) => {
  replies['fnn=update'] = reply;
  expect([await sendForm('update', {}, async () => {}), phone.toasts]).toEqual([outcome, [text]]);
});

test('an intention takes pictures first, then other files', async () => {
  const form = new SideIntention();
  expect([await form.submit([]), phone.toasts]).toEqual([false, ['顾客姓名不能为空']]);
  Object.assign(form.fields, { buyer_name: '周', buyer_phone: '1', address: '滨湖路', remark: '急' });
  await phone.files.write('_doc/a.jpg', 'a');
  await form.addImages(['_doc/a.jpg', '_doc/missing.jpg']);
  expect(phone.toasts.at(-1)).toBe('1 张图片无法读取，未添加');
  form.files = ['_doc/b.pdf'];
  expect(await form.submit(['10', '101', ''])).toBe(true);
  expect(phone.requests.at(-1)!.files).toEqual({ file0: '_doc/a.jpg', file1: '_doc/b.pdf' });
  expect(sent('createPreOrder')[0]).toMatchObject({ street: '滨湖路', order_message: '急', area_arr: '10,101,' });
});

test('sample windows are asked for until there are some', async () => {
  const model = new ScanWinModel();
  await model.changeTabs('win');
  replies.getList = ok([{ id: '8101' }]);
  for (const tab of ['win', 'win', 'user', 'user']) await model.changeTabs(tab);
  expect([sent('getList').length, sent('getDesignList')]).toEqual([2, [{ currentPage: 1, pageSize: 10, key: 'k' }]]);
  expect((model.windows[0] as { id: string }).id).toBe('8101');
});

test('the order is loaded anew after the editor, once, and so are the lists', async () => {
  vi.useFakeTimers();
  const model = await open('门店订单');
  const heard = vi.fn();
  phone.events.on('update', heard);
  model.onOpenSub({ order_id: '7001', plan_id: '5001' } as OrderGoodsLine);
  vi.runAllTimers();
  vi.useRealTimers();
  expect(phone.storage.getItem('plan_id')).toBe('5001');
  model.onShow();
  model.onShow();
  expect([sent('getone').length, heard.mock.calls.length]).toEqual([2, 1]);
});
