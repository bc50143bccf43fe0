/*
 * Places orders through the backend's calls and reads orders and plans back to see that both tell
 * the same story. A test mostly saves a plan, orders it with a full set of dialog fields, then
 * changes one side and looks at the other. One backend serves all tests, but it is reset and the
 * owner signs in anew before each, so exact list lengths can be expected. The first group runs on
 * both servers, the rest on the platform alone.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import type { RunningBackend } from '../../backend/server';
import { base64, Client, type Fields, planFields, png, startForTest } from './client';

let backend: RunningBackend;
let owner: Client;

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
beforeEach(async () => {
  await fetch(`${backend.url}__test/reset`, { method: 'POST' });
  owner = await new Client(backend.url).signIn('demo');
});

/**
 * The total of 300 is 100 for host a plus 200 for host b; the deleted 50 is not in it. The split
 * test below relies on these shares.
 */
const SHEET = {
  amount: 300,
  items: [
    { hostID: 'a', price: 110, amount: 100 },
    { hostID: 'b', price: 220, amount: 200, cost: 220 },
    { hostID: 'b', price: 50, amount: 50, cost: 50, deleted: true },
  ],
};

/**
 * The given fields come last and win over the defaults. With a planid among them the call replaces
 * that plan instead of making a new one.
 */
const savePlan = async (more: Fields = {}): Promise<string> => {
  const fields = planFields('客厅', { price: 300, priceJSON: base64(JSON.stringify(SHEET)), ...more });
  return (await owner.call('platform userplan/create', fields)).datas.planid;
};
const openPlan = async (id: string) => (await owner.call('platform userplan/getone', { id })).datas;

/** The order dialog's fields. */
// prettier-ignore
const orderFields = (planid: string, more: Fields = {}): Fields => ({
  planid, saveAs: '0', num: 3, order_type: '2', pro_type: '20', project_name: '湖畔花园', multi_color: '2',
  order_remark: '急', goods_remark: '左开', intension_id: 'null', brand_placeID: '7',
  store_id: '126', service_name: '周演示', service_phone: '13000000002', discount: '0.8',
  province_id_s: '10', city_id_s: '102', area_id_s: '10201', addr_info_s: '溪畔路2号',
  buyer_name: '周雅琴', buyer_phone: '13000000101', community_name: '湖畔花园',
  province_id: '10', city_id: '101', area_id: '10101', addr_info: '滨湖路10号',
  ...more,
});

// The same tests run on both servers; the state of a new order is all that is expected to differ,
// 1 or 10.
describe.each([
  ['platform', '1'],
  ['erp', '10'],
])('an order placed on the %s', (server, state) => {
  // Hides the function of the same name further down, which calls the platform only.
  const orders = (call: string, fields: Fields) => owner.call(`${server} orders/${call}`, fields);

  test('says what the editor said', async () => {
    const planid = await savePlan();
    const { datas } = await orders('addo', orderFields(planid));
    expect(datas).toMatchObject({ orderid: expect.any(String), rec_id: expect.any(String), plan_id: planid });
    const order = (await orders('getone', { id: datas.orderid })).datas;
    // The line's price is number times amount, 3 × 300 = 900. The ids of the areas come back as
    // names, and store_id comes back as service_id.
    expect(order).toMatchObject({
      order_state: state,
      project_name: '湖畔花园',
      buyer_name: '周雅琴',
      service_id: '126',
      store_discount: '0.8',
      service_store: '青溪演示店',
      reciver_info_s: { area: '东岚省 青溪市 上溪区', street: '溪畔路2号' },
      extend_order_common: {
        order_message: '急',
        reciver_name: '周雅琴',
        reciver_area_id: '10101',
        reciver_info: { area: '东岚省 岚城市 湖东区', street: '滨湖路10号', community_name: '湖畔花园' },
      },
      extend_order_goods: [{ goods_num: 3, goods_amount: 300, goods_price: 900, remark: '左开', order_type: '2' }],
    });
    // With saveAs 0 the plan itself goes into the order, so it must point back to the order and
    // its line.
    expect(await openPlan(planid)).toMatchObject({ order_id: datas.orderid, rec_id: datas.rec_id, order_state: state });

    await orders('updateOrder', { orderid: datas.orderid, buyer_phone: '13000000102' });
    const changed = (await orders('getone', { id: datas.orderid })).datas;
    // These three may change with an update, so any value but null and undefined will do. All else
    // must equal the order as read before.
    const [changed_time, edit_time, extend_order_common] = Array<unknown>(3).fill(expect.anything());
    expect(changed).toEqual({ ...order, buyer_phone: '13000000102', changed_time, edit_time, extend_order_common });

    // Nobody orders the same again without knowing.
    await orders('addo', orderFields(planid, { saveAs: '1' }));
    // With saveAs 1 a copy is ordered and the plan notes that order's number. The first order took
    // the plan itself, so there is one entry, not two.
    expect((await openPlan(planid)).copies_sn).toHaveLength(1);
  });

  test('a plan drawn inside the order is for whom the order is', async () => {
    // Saved without a customer, so the name and phone found below can only have come from the
    // order.
    const planid = await savePlan({ customername: '', customertel: '' });
    const { orderid } = (await orders('addo', orderFields(planid))).datas;
    const find = async (fields: Fields) => (await owner.call('platform userplan/list', fields)).datas.list;
    const buyer = { customername: '周雅琴', customertel: '13000000101', project_address: '滨湖路10号' };
    expect(await find({ type: 'simple' })).toMatchObject([{ ...buyer, area: '东岚省 岚城市 湖东区' }]);
    expect(await find(buyer)).toHaveLength(1);

    await orders('updateOrder', { orderid, buyer_name: '王女士' });
    expect(await openPlan(planid)).toMatchObject({ customername: '王女士' });
    // Phone and address still match, but the old name doesn't: the filters have to hold together.
    expect(await find(buyer)).toEqual([]);

    // So is one that was drawn for somebody else, and who changes the customer there has changed the order.
    const other = await savePlan({ customername: '何婉清', customertel: '13000000103', project_address: '云栖路28号' });
    await orders('addgoods', { orderid, planid: other, saveAs: '0', num: 1 });
    const { customername, project_address } = await openPlan(other);
    expect([customername, project_address]).toEqual(['王女士', '滨湖路10号']);
    // The new address takes two steps: from this plan to the order, and from the order to the
    // other plan in it.
    await owner.call('platform userplan/updatePlans', { id: other, project_address: '滨湖路12号' });
    const { extend_order_common: common } = (await orders('getone', { id: orderid })).datas;
    expect([common.street, (await openPlan(planid)).project_address]).toEqual(['滨湖路12号', '滨湖路12号']);
  });

  test('a line follows its plan when it is updated, not before', async () => {
    const planid = await savePlan();
    const { orderid, rec_id } = (await orders('addo', orderFields(planid))).datas;
    // Replaces the plan already ordered. The line keeps 1500 and 300 until updategoods is called,
    // then takes over 2000 and the new amount, 2 × 400 = 800.
    await savePlan({ planid, length: 2000, price: 400 });
    const line = async () => (await orders('getone', { id: orderid })).datas.extend_order_goods[0];
    expect(await line()).toMatchObject({ goods_l: 1500, goods_amount: 300 });
    const fields = { planid, orderid, rec_id, num: 2, goods_remark: '右开', order_type: '21', origin: 2 };
    expect((await orders('updategoods', fields)).datas).toMatchObject({ rec_id, goods_l: 2000, goods_price: 800 });
    // The line is updated in place: it keeps the number ending in -01.
    expect(await line()).toMatchObject({ goods_num: 2, remark: '右开', goods_sn: expect.stringMatching(/-01$/) });
  });
});

const orders = (call: string, fields: Fields) => owner.call(`platform orders/${call}`, fields);

test('what the phone has written on a line stays when its plan is saved again', async () => {
  const planid = await savePlan();
  const { orderid, rec_id } = (await orders('addo', orderFields(planid))).datas;
  // The name and colour belong to the line, while the place of installation also goes to the plan.
  // So the plan keeps its own name below but shows the new place, in its record and in its drawing
  // data.
  await orders('goodsremark', { editid: rec_id, planname: '次卧窗', install: '二楼', user_color: '奶白' });
  const names = { goods_name: '次卧窗', user_color: '奶白', extends: { install: '二楼' } };
  expect((await orders('updategoods', { planid, orderid, rec_id })).datas).toMatchObject(names);
  expect(await openPlan(planid)).toMatchObject({ planname: '客厅', install: '二楼', jsondata: { install: '二楼' } });
  await savePlan({ planid, install: '三楼' }); // the editor asks for the place as well
  const moved = (await orders('updategoods', { planid, orderid, rec_id })).datas;
  expect(moved).toMatchObject({ ...names, extends: { install: '三楼' } });
  // Changing the plan's colour clears the colour name written on the line; saving without such a
  // change, as above, kept it.
  await savePlan({ planid, color_name: '浅胡桃' }); // "奶白" was another colour's own name
  expect((await orders('updategoods', { planid, orderid, rec_id })).datas).toMatchObject({ user_color: '' });
  await orders('goodsremark', { editid: rec_id, user_color: '胡桃木' });
  // Binding another plan to the line drops the name written for the former one, and the line takes
  // the new plan's name, decoded from base64.
  const other = await savePlan({ planname: base64('书房'), color_name: '深空灰' });
  const bound = (await orders('updategoods', { planid: other, orderid, rec_id })).datas;
  expect(bound).toMatchObject({ goods_name: '书房', color_name: '深空灰', user_color: '' });
});

test('a split plan becomes a line and a plan for each window, with its own price', async () => {
  const planid = await savePlan({ topviewBytes: png(60, 20), customername: '', customertel: '' });
  // The items are host ids from SHEET. They decide which price lines go with which window.
  const split = {
    orders: [
      { items: 'a', length: 600, height: 1200, width: 70, acreage: 0.72, productName: '平开窗' },
      { items: 'b', length: 900, height: 1200, width: 70, acreage: 1.08, passValidate: 3, fillBytes: 'x' },
    ],
  };
  const sub_orders = base64(JSON.stringify(split));
  const { datas } = await orders('addo', orderFields(planid, { sub_orders, saveAs: '1' }));
  // A split order answers with a list, one entry per window, where an order for one plan answers
  // with a single object.
  expect(datas).toHaveLength(2);
  const order = (await orders('getone', { id: datas[0].orderid })).datas;
  // Names are the project's name with a running number. The amounts are the hosts' shares, 100 and
  // 200, without the deleted 50.
  expect(order.extend_order_goods).toMatchObject([
    { goods_l: 600, goods_acreage: 0.72, goods_amount: 100, pro_name: '平开窗', goods_name: '湖畔花园-1' },
    { goods_l: 900, goods_acreage: 1.08, goods_amount: 200, goods_name: '湖畔花园-2', check_type: 3 },
  ]);
  const part = await openPlan(datas[1].plan_id);
  expect(part).toMatchObject({ planname: '湖畔花园-2', file_name: '湖畔花园', jsondata: { hosts: 'b', count: 2 } });
  // Each window's plan knows all windows of the split, itself included, in the order of the lines.
  expect(part.same_level_projects.map(({ id }: { id: string }) => id)).toEqual(datas.map((line: any) => line.plan_id));
  // The deleted line is left out of amount and price but still counts as cost: 220 + 50 = 270.
  expect(await (await fetch(part.pricejson_file)).json()).toMatchObject({ amount: 200, price: 220, cost: 270 });
  // From above, too, a window shows itself alone: the editor draws that when it is saved.
  expect([(await openPlan(planid)).topview_img, part.topview_img]).toEqual([expect.stringMatching(/png$/), '']);
  // The whole plan is as it was, and stands alone in the list.
  expect(await openPlan(planid)).toMatchObject({ copies_sn: [order.order_sn] });
  expect((await openPlan(planid)).order_id).toBeUndefined();
  // The two windows' plans are not listed, so only the whole plan shows.
  expect((await owner.call('platform userplan/list')).datas.list).toHaveLength(1);

  // The whole plan can still join the order itself. Two lines exist already, so its number ends in
  // -03.
  const bound = await orders('addgoods', { orderid: order.order_id, planid, saveAs: '0', num: 1, order_type: '21' });
  expect(bound.datas).toMatchObject({ orderid: order.order_id, plan_id: planid, goods_sn: `${order.order_sn}-03` });
});

// Each case spoils one thing in an order that would otherwise be accepted. The fields given here
// win, so planid 999 replaces the id of the plan just saved.
test.each([
  ['one window only', { sub_orders: base64('{"orders":[{"items":"a"}]}') }],
  ['windows without parts', { sub_orders: base64('{"orders":[{},{}]}') }],
  ['an unknown plan', { planid: '999' }],
  ['less than one window', { num: 0 }],
  ['half a window', { num: '1.5' }],
  ['a shop that isn’t ours', { store_id: '999' }],
])('nothing is ordered with %s', async (_what, more) => {
  expect((await orders('addo', orderFields(await savePlan(), more))).code).toBe(400);
  // Being refused is not enough: no half-made order may be left in the list.
  expect((await orders('list', {})).datas.list).toEqual([]);
});
