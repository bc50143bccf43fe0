import { beforeEach, expect, test } from 'vitest';
import { askFactory, askOrders } from '@phone/comm/orders/askOrders';
import type { PageFrame } from '@phone/components/frames/pageFrame';
import { backOrderState, changeOrderState, getAreaPriceByOrder, unpricedOf } from '@phone/comm/orders/orderHelper';
import {
  getConfirmMark,
  getOrderState,
  getPageMark,
  getRowMark,
  getStateLabel,
  getStateMark,
  getStepLabel,
  previousState,
} from '@phone/comm/orders/orderStates';
import type { TestPhone } from '@phone/platform/TestPhone';
import { fieldsOf, startPhone } from '../../startPhone';

const text = ({ label, color }: { label: string; color: string }): string => `${label} ${color}`;

// An empty state has neither word nor colour on lists, which leaves just the joining space, but
// rows and the upright page show it as cancelled.
test.each([
  ['1', '意向单 #1890ff', '意向单 #1890ff', '意向单 #ff0000'],
  ['3', '未下单 #1890ff', '未下单 #1890ff', '未下单 #388dff'],
  ['4', '已下单 #00aa00', '已下单 #00aa00', '已下单 #18bb05'],
  ['0', '已取消 #ff0000', '已取消 #ff0000', '已取消 #bbbbbb'],
  ['', ' ', '已取消 #bbbbbb', '已取消 #bbbbbb'],
])('state "%s" reads differently on lists, rows and the upright page', (order_state, list, row, page) => {
  expect([getStateMark, getRowMark, getPageMark].map((mark) => text(mark({ order_state })))).toEqual([list, row, page]);
});

// The second argument switches the vocabulary: state '1' gets another word with it, and '20' has a
// word only with it, otherwise just the grey.
test('rows of factory orders speak as the ERP server does', () => {
  expect(text(getRowMark({ order_state: '20' }, true))).toBe('待排产 #bbbbbb');
  expect(text(getRowMark({ order_state: '1' }, true))).toBe('门店待确定 #1890ff');
  expect(text(getRowMark({ order_state: '20' }))).toBe(' #bbbbbb');
});

// A deleted order reads as cancelled at '20' but not at '10'. In the later rows a flag of '2'
// passes on to the next stage, and the first '1' gives the label: production '2' with stock-in '1'
// is 待入库.
test.each([
  [{ order_state: '10', delete_state: '1' }, '客服未审核'],
  [{ order_state: '20', delete_state: '1' }, '已取消'],
  [{ order_state: '20', be_productionStore: '1' }, '待排产'],
  [{ order_state: '21', be_productionStore: '2', be_stockinStore: '1' }, '待入库'],
  [{ order_state: '20', be_productionStore: '2', be_stockinStore: '2', be_stockout: '1' }, '待发货'],
  [{ order_state: '40', be_stockout: '2' }, '已完成'],
  [{ order_state: '22' }, ''],
])('the factory with %o: %s', (order, label) => {
  expect(getOrderState(order).label).toBe(label);
});

test.each([
  ['1', '门店待确认 #1890ff'],
  ['2', '门店已确认 #00aa00'],
  ['', ' #00aa00'],
])('the store’s word "%s"', (storeConfirm_order, mark) => {
  expect(text(getConfirmMark({ storeConfirm_order }))).toBe(mark);
});

test('a rejected order goes back to being cancelled', () => {
  expect([getStepLabel({ order_state: '6' }, 'back'), previousState({ order_state: '6' })]).toEqual(['反提交', 0]);
  expect([getStepLabel({ order_state: '5' }, 'back'), getStepLabel({ order_state: '4' }, 'forward')]).toEqual(['', '']);
  // Number('') is 0, so an empty state has to be told apart from the cancelled one.
  expect([0, '2', '', 'x'].map(getStateLabel)).toEqual(['已取消', '未量尺', '', '']);
});

test('area and price of an order', () => {
  const extend_order_goods = [
    { goods_num: '2', goods_acreage: 1.5, goods_amount: '100' },
    { goods_num: 1, goods_acreage: '2', goods_amount: 300 },
    { goods_num: '', goods_acreage: 'x' },
  ] as never;
  // Both sums multiply by the count: 2 × 1.5 + 1 × 2 = 5 for the area, 2 × 100 + 1 × 300 = 500 for
  // the price. The unreadable third entry adds nothing, rather than turning the sums into NaN.
  expect(getAreaPriceByOrder({ extend_order_goods })).toEqual({ area: 5, price: 500 });
  expect(getAreaPriceByOrder({})).toEqual({ area: 0, price: 0 });
  // Only the third entry lacks an amount.
  expect([unpricedOf({ extend_order_goods }), unpricedOf({})]).toEqual([1, 0]);
});

let phone: TestPhone;
const asked: string[] = [];
let sure = true;
const frame = {
  showAlert: (message: string, _title: string, answer: (sure: boolean) => void) => {
    asked.push(message);
    answer(sure);
  },
  showPrompt: (message: string, _title: string, answer: (reply: object) => void) => {
    asked.push(message);
    answer({ sure, info: '尺寸不对' });
  },
  hideAlert: () => {},
  hidePrompt: () => {},
} as unknown as PageFrame;

beforeEach(() => {
  phone = startPhone({ upedit: { code: 200, datas: '好' }, backedit: { code: 400, datas: { error: '请刷新' } } });
  phone.storage.setItem('erpHost', 'https://shop.example/');
  // Emptied in place, since the frame keeps writing to this same array.
  asked.length = 0;
  sure = true;
});

const order = { order_id: '7001', order_sn: 'D1', order_state: '2' };

test('an order moves on after a question, and once', async () => {
  // Both calls start before the server has answered, so the second has to be dropped while the
  // first is still under way.
  const results = await Promise.all([changeOrderState(order, frame), changeOrderState(order, frame)]);
  expect(results).toEqual([true, false]);
  expect(phone.requests.map((wish) => fieldsOf(wish))).toMatchObject([{ staten: '3', editid: '7001' }]);
  expect([asked[0], phone.toasts]).toEqual(['是否更新订单D1状态为未下单', ['修改成功']]);
  sure = false;
  expect(await changeOrderState({ ...order, order_state: '1' }, frame)).toBeNull();
  // Index 2 is the third question: both calls of the pair had asked before one was dropped. A "no"
  // gives null instead of false, and the count of requests stays at 1.
  expect([asked[2], phone.requests.length]).toEqual(['是否确认提交意向单到上级门店', 1]);
});

test('an order that the server doesn’t take back stays', async () => {
  expect(await backOrderState(order, frame)).toBe(false);
  // State 2 goes back to 1, and the reason typed into the prompt travels along as reject_message.
  expect(fieldsOf(phone.requests[0]!)).toMatchObject({ staten: '1', reject_message: '尺寸不对' });
  expect([asked, phone.toasts]).toEqual([['更新订单D1为意向单， 请输入理由'], ['请刷新']]);
});

test('orders of a server with other habits', async () => {
  const strange = { order_id: 1, order_state: 2, extend_order_common: { house_imgarr: '' }, extend_order_goods: null };
  phone.answer = ({ url }) => ({
    code: '200',
    datas: url.includes('getone') ? strange : { list: url.includes('orders') && [strange] },
  });
  // The number 2 becomes text, while '' and null in place of lists become undefined.
  const read = { order_state: '2', extend_order_common: { house_imgarr: undefined }, extend_order_goods: undefined };
  expect((await askOrders('getone'))!.data.datas).toMatchObject(read);
  expect((await askFactory('list'))!.data.datas.list).toMatchObject([read]);
  phone.answer = () => ({ code: 200, datas: { list: '' } });
  expect((await askOrders('list'))!.data.datas.list).toBeUndefined();
});
