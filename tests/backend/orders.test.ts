import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { buildDemoStore } from '../../backend/demo/DemoStore';
import { type RunningBackend, startBackend } from '../../backend/server';
import { base64, Client, type Fields, planFields, png, startForTest } from './client';

let backend: RunningBackend;
let owner: Client;
let clerk: Client;
let clerk2: Client;

const control = async (path: string, body?: object): Promise<any> =>
  (await fetch(`${backend.url}__test/${path}`, { method: 'POST', body: body && JSON.stringify(body) })).json();

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
beforeEach(async () => {
  await control('reset');
  [owner, clerk, clerk2] = (await Promise.all(
    ['demo', 'clerk', 'clerk2'].map((name) => new Client(backend.url).signIn(name)),
  )) as [Client, Client, Client];
});

const orders = (client: Client, call: string, fields: Fields = {}) => client.call(`platform orders/${call}`, fields);
const listed = async (client: Client, fields: Fields = {}): Promise<any[]> =>
  (await orders(client, 'list', { currentPage: 1, ...fields })).datas.list;
const open = async (id: string, client = owner) => (await orders(client, 'getone', { id })).datas;

const savePlan = async (client: Client, name: string, more: Fields = {}): Promise<string> =>
  (await client.call('platform userplan/create', planFields(name, more))).datas.planid;

const INTENTION = {
  buyer_name: '周雅琴',
  buyer_phone: '13000000101',
  street: '滨湖路10号',
  area_arr: '["10","101","10101"]',
};

/** As the phone orders plans, with or without one. */
async function order(client: Client, plans: readonly string[], more: Fields = {}): Promise<string> {
  const fields: Fields = plans.length ? { id: plans.join(), order_type: '1', addr_info: '滨湖路10号' } : {};
  const { code, datas } = await orders(client, plans.length ? 'batchOrder' : 'createPreOrder', {
    ...INTENTION,
    ...fields,
    ...more,
  });
  expect(code, JSON.stringify(datas)).toBe(200);
  return (await listed(client))[0].order_id;
}

const photo = (width = 300): Blob => new Blob([Buffer.from(png(width, 200), 'base64')]);

test('an intention with photos shows what was typed, and the names of its region', async () => {
  const id = await order(clerk, [], { order_message: '先量尺', file0: photo(), file1: new Blob(['%PDF-1.7']) });
  const record = await open(id);
  expect(record).toMatchObject({
    order_state: '1',
    store_id: '125',
    add_userid: 'c1',
    add_username: '陈店员',
    buyer_name: '周雅琴',
    order_sn: expect.stringMatching(/^D\d{6}001$/),
    extend_order_common: {
      area: '东岚省 岚城市 湖东区',
      street: '滨湖路10号',
      project_address: '滨湖路10号',
      order_message: '先量尺',
      house_imgarr: [expect.stringMatching(/^[0-9a-f]{32}\.png$/), expect.stringMatching(/\.pdf$/)],
    },
  });
  const [picture] = record.extend_order_common.house_imgarr;
  const reply = await fetch(`${backend.url}data/upload/order/125/${picture}`);
  expect([reply.status, reply.headers.get('content-type')]).toEqual([200, 'image/png']);
  expect((await fetch(`${backend.url}data/upload/order/126/${picture}`)).status).toBe(404);
});

test('photos come and go by their own names only', async () => {
  const id = await order(owner, []);
  const names = (await orders(owner, 'imgup', { orderid: id, file: photo() })).datas as string[];
  expect((await orders(owner, 'imgup', { orderid: id, file: photo(400) })).datas).toHaveLength(2);
  expect((await orders(owner, 'imgup', { orderid: id, file: new Blob(['<svg/>']) })).datas.error).toMatch(/格式/);
  for (const filename of ['../backend.db', '', names[0]!.replace('.png', '')])
    expect((await orders(owner, 'imgdelete', { orderid: id, filename })).code).toBe(400);
  expect((await orders(owner, 'imgdelete', { orderid: id, filename: names[0]! })).code).toBe(200);
  expect((await open(id)).extend_order_common.house_imgarr).toHaveLength(1);
});

test('a window that has failed its check isn’t ordered, whatever comes with it', async () => {
  const [before] = await listed(owner);
  const plans = [await savePlan(owner, '客厅'), await savePlan(owner, '次卧', { check_type: 2 })];
  const { code, datas } = await orders(owner, 'batchOrder', { ...INTENTION, id: plans.join(), order_type: '1' });
  expect([code, datas.error]).toEqual([400, '方案“次卧”验算未通过，请修改后再下单']);
  expect((await listed(owner))[0]).toEqual(before);
});

test('three plans in one order, with their figures and sums', async () => {
  const plans = [await savePlan(owner, '客厅'), await savePlan(owner, '主卧'), await savePlan(owner, '次卧')];
  const id = await order(owner, [...plans, plans[0]!]); // named twice, it is still one window
  const { extend_order_goods: lines, ...record } = await open(id);
  expect(lines.map((line: any) => [line.plan_id, line.goods_name])).toEqual([
    [plans[0], '客厅'],
    [plans[1], '主卧'],
    [plans[2], '次卧'],
  ]);
  expect(lines[2]).toMatchObject({
    goods_sn: `${record.order_sn}-03`,
    goods_l: 1500,
    goods_h: 1200,
    goods_spec: '1500x1200|1.8',
    goods_num: 2, // as many as were drawn
    goods_amount: 1917.4,
    goods_price: 3834.8,
    check_type: 1,
    order_type: '1',
    is_del: '0',
    extends: { order_state: '1', clerk_id: '901', planname: '次卧' },
  });
  expect(record.sell_price).toBe('11504.40');
  expect((await owner.call('platform userplan/getone', { id: plans[0]! })).datas).toMatchObject({
    order_id: id,
    rec_id: lines[0].rec_id,
    order_sn: record.order_sn,
    order_state: '1',
  });

  // A second order of the same plan must not share its drawing.
  const again = await open(await order(owner, [plans[0]!]));
  expect(again.extend_order_goods[0].plan_id).not.toBe(plans[0]);
  expect((await owner.call('platform userplan/list')).datas.list).toHaveLength(3);
});

describe('the way of an order', () => {
  const go = (id: string, staten: string | number, client = owner) => orders(client, 'upedit', { editid: id, staten });
  const back = (id: string, staten: string | number, reject_message = '') =>
    orders(owner, 'backedit', { editid: id, staten, reject_message });
  const factory = async (): Promise<any[]> =>
    (await owner.call('erp orders/list', { erpservice: 1, order_state: 'all' })).datas.list;

  test('forward to the factory, back with a reason, and no step twice', async () => {
    const plan = await savePlan(owner, '客厅');
    const id = await order(owner, [plan]);
    expect((await go(id, 2)).code).toBe(200);
    expect((await go(id, '2')).datas.error).toMatch(/刷新/);
    expect((await go(id, 4)).code).toBe(400);
    await go(id, '3');
    await go(id, 4);

    const [made] = await factory();
    const { order_sn } = await open(id);
    expect(made).toMatchObject({ order_state: '10', yunorder_sn: order_sn, delete_state: '0', buyer_name: '周雅琴' });
    expect(made.extend_order_goods).toHaveLength(1);

    // What the factory works by doesn't change any more.
    const save = () => owner.call('platform userplan/create', planFields('改', { planid: plan }));
    expect((await save()).datas.error).toMatch(/已下单/);
    expect((await owner.call('platform userplan/delete', { id: plan })).code).toBe(400);
    expect((await orders(owner, 'delete', { id })).code).toBe(400);

    await back(id, 3, '尺寸有误');
    expect(await open(id)).toMatchObject({ order_state: '3', reject_message: '尺寸有误' });
    expect((await factory())[0]).toMatchObject({ order_state: '000', delete_state: '1' });
    expect((await save()).code).toBe(200);

    await go(id, 4);
    const again = (await factory()).find(({ order_state }) => order_state === '10');
    expect([await open(id), again].map((each) => each.reject_message)).toEqual(['', '']);
  });

  test.each([
    ['cancelled while it is measured', ['2'], '000', 200],
    ['not cancelled before', [], '000', 400],
    ['not beyond the factory', ['2', '3', '4'], '5', 400],
    ['nowhere', [], 'x', 400],
    ['nowhere without a word', ['2'], '', 400],
  ])('%s', async (_what, steps, staten, code) => {
    const id = await order(owner, []);
    for (const step of steps) await go(id, step);
    expect((await go(id, staten)).code).toBe(code);
    if (code === 200) expect((await open(id)).order_state).toBe('0');
  });

  test('a rejected order can be changed where the factory lets it, and then only cancelled', async () => {
    const id = await order(owner, [await savePlan(owner, '客厅')]);
    const [line] = (await open(id)).extend_order_goods;
    const remark = () => orders(owner, 'goodsremark', { editid: line.rec_id, user_color: '奶白' });
    await control(`orders/${id}`, { order_state: '6', reject_message: '缺料' });
    expect((await remark()).code).toBe(400);
    const form = { order_id: id, buyer_name: '周雅琴', buyer_phone: '13000000101', project_name: '', clerk_id: 'c3' };
    const renamed = await orders(owner, 'updatePreOrder', { ...form, buyer_name: '王女士' });
    expect(renamed).toMatchObject({ code: 400, datas: { error: '已驳回订单只能更换业务员' } });
    expect((await orders(owner, 'updatePreOrder', form)).code, 'whoever looks after it may change').toBe(200);
    expect(await open(id)).toMatchObject({ add_userid: 'c3', order_state: '6' });
    await control(`orders/${id}`, { customer_editor: 2 });
    expect((await remark()).code).toBe(200);
    expect((await open(id)).extend_order_goods[0].user_color).toBe('奶白');
    expect((await orders(owner, 'delete_goods', { id: line.rec_id })).code).toBe(200);
    expect((await orders(owner, 'restoreGoods', { rec_id: line.rec_id })).code).toBe(200);
    expect((await back(id, 1)).code).toBe(400);
    expect((await back(id, 0)).code).toBe(200);
    expect((await open(id)).order_state).toBe('0');
  });

  test('the store confirms once', async () => {
    const id = await order(owner, []);
    for (const staten of [2, 3, 4]) await go(id, staten);
    const { order_id: made } = (await factory())[0];
    const confirm = (more = {}) =>
      owner.call('erp orders/storeconfirm', { id: made, storeConfirm_comment: '同意', erpservice: 1, ...more });
    expect((await confirm()).code).toBe(400);
    await control(`orders/${made}`, { storeConfirm_order: '1', order_state: '21' });
    const counts = async () => (await owner.call('erp orders/getnum', { erpservice: '1' })).datas;
    expect(await counts()).toMatchObject({
      storeConfirm_order: '1',
      storeConfirm_1: '1',
      '2': '0',
      '21': '1',
      '10': '0',
    });
    const { changed_time } = (await factory())[0];
    expect((await confirm({ base_time: changed_time - 1 })).datas.error).toContain('已修改该订单，请核对后重试');
    expect((await confirm({ base_time: changed_time })).code).toBe(200);
    expect((await confirm()).code).toBe(400);
    expect(await counts()).toMatchObject({ storeConfirm_order: '0', '2': '1', storeConfirm_2: '1' });
    const waiting = await owner.call('erp orders/list', { storeConfirm_order: 2, currentPage: 1, erpservice: 1 });
    expect(waiting.datas.list[0]).toMatchObject({ be_productionStore: '2', be_stockinStore: '1', be_stockout: '' });

    // What is no longer made needs no word.
    await control(`orders/${made}`, { storeConfirm_order: '1' });
    await orders(owner, 'backedit', { editid: id, staten: 3, reject_message: '改尺寸' });
    expect(await counts()).toMatchObject({ storeConfirm_order: '0' });
    expect((await confirm()).datas.error).toBe('该订单无需确认或已确认');
  });
});

test('tabs and their counts agree', async () => {
  const [placed] = [
    await order(owner, [await savePlan(owner, '客厅')]),
    await order(owner, []),
    await order(clerk, []),
  ];
  const measured = await order(clerk, []);
  await orders(owner, 'upedit', { editid: measured, staten: 2 });
  const cancelled = await order(owner, []);
  for (const staten of ['2', '000']) await orders(owner, 'upedit', { editid: cancelled, staten });

  const counts = (await orders(owner, 'getnum', { is_pre_order: 1 })).datas;
  expect(counts).toEqual({
    '1': '1',
    '2': '1',
    '3': '0',
    '4': '0',
    '5': '0',
    '6': '0',
    '000': '1',
    all: '5',
    all_pre: '4',
    is_pre_order: '2',
  });
  for (const tab of ['2', '000', 'all', 'all_pre', 'is_pre_order'])
    expect(String((await listed(owner, { order_state: tab })).length), tab).toBe(counts[tab]);
  expect(await listed(owner, { order_state: 1 })).toHaveLength(3);
  expect((await listed(owner, { order_state: '0' })).map(({ order_id }) => order_id)).toEqual([cancelled]);
  expect(await listed(owner, { order_state: 'app_submit' })).toHaveLength(1);
  expect((await orders(owner, 'getnum', { is_clerk: 'c1' })).datas.all).toBe('2');
  expect((await orders(owner, 'list', { order_state: 'x' })).code).toBe(400);

  expect(await listed(owner, { add_username: 'clerk' })).toHaveLength(2); // by the name to sign in with
  expect(await listed(owner, { add_username: '店员', buyer_phone: '0101' })).toHaveLength(2);
  expect(await listed(owner, { address: '滨湖', order_sn: (await open(placed!)).order_sn })).toHaveLength(1);
});

describe('an order’s lines', () => {
  test('that are taken out while their plan is open leave it among the others once it is saved', async () => {
    const id = await order(owner, [await savePlan(owner, '客厅')]);
    const [line] = (await open(id)).extend_order_goods;
    await orders(owner, 'allcopy', { order_id: id, rec_id: line.rec_id });
    const { plan_id, rec_id } = (await open(id)).extend_order_goods[1];
    const listed = async () =>
      (await owner.call('platform userplan/list')).datas.list.some((plan: { id: string }) => plan.id === plan_id);
    await orders(owner, 'delete_goods', { id: rec_id });
    expect(await listed()).toBe(false);
    await savePlan(owner, '客厅', { planid: plan_id });
    expect(await listed()).toBe(true);
  });

  test('are copied with their plans, taken out and put back', async () => {
    const id = await order(owner, [await savePlan(owner, '客厅')]);
    const [line] = (await open(id)).extend_order_goods;
    const twice = `${line.rec_id},${line.rec_id}`;
    expect((await orders(owner, 'allcopy', { order_id: id, rec_id: twice })).code).toBe(200);
    const [, copy, ...more] = (await open(id)).extend_order_goods;
    expect(more).toEqual([]);
    expect(copy).toMatchObject({ goods_sn: line.goods_sn.replace(/1$/, '2'), goods_amount: line.goods_amount });
    expect(copy.plan_id).not.toBe(line.plan_id);

    await orders(owner, 'delete_goods', { id: copy.rec_id });
    expect((await open(id)).extend_order_goods).toHaveLength(1);
    const deleted = (await orders(owner, 'getone', { id, goods_state: 'is_del' })).datas.extend_order_goods;
    expect(deleted).toMatchObject([{ rec_id: copy.rec_id, is_del: '1' }]);
    await orders(owner, 'restoreGoods', { rec_id: copy.rec_id });
    expect((await open(id)).sell_price).toBe('7669.60');
    expect((await orders(owner, 'allcopy', { order_id: id, rec_id: `${line.rec_id},999` })).code).toBe(400);
    expect((await open(id)).extend_order_goods).toHaveLength(2);
  });
});

describe('forms change what they name and nothing else', () => {
  test('an order', async () => {
    const id = await order(clerk, [], { site: '展厅' });
    await orders(owner, 'updatePreOrder', { order_id: id, buyer_name: '王女士', clerk_id: 'c3' });
    expect(await open(id)).toMatchObject({
      buyer_name: '王女士',
      buyer_phone: '13000000101',
      add_userid: 'c3',
      order_state: '1',
      extend_order_common: { area: '东岚省 岚城市 湖东区', street: '滨湖路10号', site: '展厅' },
    });
    const toClosed = await orders(owner, 'updatePreOrder', { order_id: id, clerk_id: 'c2' });
    expect(toClosed.datas.error).toMatch(/“停用账号”的账号已停用/);
    // An empty clerk is the store itself.
    await orders(owner, 'updatePreOrder', { order_id: id, clerk_id: '' });
    expect(await open(id)).toMatchObject({ add_userid: '901', add_username: '林演示' });
  });

  test.each([
    ['that go to the buyer follow them to another house', '滨湖路10号', '新桥路9号'],
    ['that go to the store stay there', '样板路1号', '样板路1号'],
  ])('goods %s', async (_where, addr_info_s, expected) => {
    const plan = await savePlan(owner, '客厅');
    const id = await order(owner, [plan], { area_arr_s: INTENTION.area_arr });
    await orders(owner, 'updateOrder', { orderid: id, addr_info_s });
    const streets = async () => {
      const { extend_order_common: home, reciver_info_s: goods } = await open(id);
      return [home.street, goods.street];
    };
    await orders(owner, 'updateOrder', { orderid: id, addr_info: '新桥路9号', addr_info_s });
    expect(await streets()).toEqual(['新桥路9号', expected]);
    await owner.call('platform userplan/updatePlans', { id: plan, project_address: '云栖路2号' });
    expect(await streets()).toEqual(['云栖路2号', expected === '新桥路9号' ? '云栖路2号' : expected]);
    const area = { area_arr: '10,101,10102', area_arr_s: '10,101,10102' };
    await orders(owner, 'updatePreOrder', { order_id: id, ...area, address: '江边路1号' });
    expect(await streets()).toEqual(['江边路1号', expected === '新桥路9号' ? '江边路1号' : expected]);
  });

  test('a plan, and the name of its folder', async () => {
    const first = (await owner.call('platform userplan/create', planFields('一楼', { plan_type: 1 }))).datas.planid;
    await owner.call('platform userplan/create', planFields('二楼', { plan_type: 1, parent_id: first }));
    await owner.call('platform userplan/updatePlans', {
      id: first,
      planname: '湖畔别墅',
      order_remark: '急',
      clerk_id: 'c1',
    });
    const [folder] = (await owner.call('platform userplan/list', { type: 'simple' })).datas.list;
    expect(folder).toMatchObject({
      file_name: '湖畔别墅',
      planname: '湖畔别墅',
      order_remark: '急',
      customername: '李先生',
    });
    expect(folder).toMatchObject({ clerk_id: 'c1', user_name: '陈店员', is_clerk: '1' });
    expect(folder.same_level_projects.map(({ planname }: any) => planname)).toEqual(['一楼', '二楼']);
  });
});

test('who corrects the customer of a plan reads which order has copied it for them and stays as it is', async () => {
  const person = { buyer_name: '罗岚', buyer_phone: '13955550001' };
  const planid = await savePlan(owner, '客厅', {
    customername: '罗岚',
    customertel: '13955550001',
    project_address: '滨湖路12号',
  });
  const place = async (buyer: object): Promise<string> =>
    (await owner.call('platform orders/addo', { planid, saveAs: '1', num: '1', ...buyer })).datas.orderid;
  const [own, next] = [await place(person), await place({ buyer_name: '吕安', buyer_phone: '13911110009' })];
  const { order_sn } = (await owner.call('platform orders/getone', { id: own })).datas;
  const { datas } = await owner.call('platform userplan/updatePlans', { id: planid, customertel: '13955550009' });
  expect(datas).toBe(`方案更新成功，订单 ${order_sn} 的顾客信息未修改，需要时请在订单中修改`);
  const phoneOf = async (id: string) => (await owner.call('platform orders/getone', { id })).datas.buyer_phone;
  expect([await phoneOf(own), await phoneOf(next)]).toEqual(['13955550001', '13911110009']);
  expect((await owner.call('platform userplan/getone', { id: planid })).datas.copies_sn).toHaveLength(1);
  // Number and address that are corrected at the order make it no neighbour's.
  const corrected = { buyer_phone: '13955550010', address: '滨湖路21号' };
  await owner.call('platform orders/updatePreOrder', { order_id: own, ...corrected });
  expect((await owner.call('platform userplan/getone', { id: planid })).datas.copies_sn).toHaveLength(1);
});

test('a customer who is corrected for a folder is corrected in all its plans and their orders', async () => {
  const { planid: first } = (await owner.call('platform userplan/create', planFields('一楼', { plan_type: 1 }))).datas;
  const inFolder = { plan_type: 1, parent_id: first };
  const create = async (name: string, more: object): Promise<string> =>
    (await owner.call('platform userplan/create', planFields(name, { ...inFolder, ...more }))).datas.planid;
  const second = await create('二楼', {});
  const others = await create('客房', { customername: '王女士', customertel: '13000000199' });
  const placed = await create('三楼', {});
  const buyer = { buyer_name: '李先生', buyer_phone: '13900000002' };
  for (const id of [second, placed]) await owner.call('platform orders/batchOrder', { id, ...buyer });
  const [{ order_id }] = (await owner.call('platform orders/list')).datas.list;
  for (const staten of ['2', '3', '4']) await owner.call('platform orders/upedit', { editid: order_id, staten });

  const changes = { customertel: '13000000133', project_address: '滨湖路9号', clerk_id: 'c1' };
  const { datas } = await owner.call('platform userplan/updatePlans', { id: first, ...changes });
  expect(datas).toBe('方案更新成功，方案“三楼”的订单不能再修改');
  const plans = [first, second, others, placed].map(async (id) => {
    const { clerk_id, customertel, user_name } = (await owner.call('platform userplan/getone', { id })).datas;
    return [customertel, clerk_id, user_name];
  });
  const phones = ['13000000133', '13000000133', '13000000199', '13900000002'];
  expect(await Promise.all(plans)).toEqual(phones.map((phone) => [phone, 'c1', '陈店员']));
  const [, { buyer_phone }] = (await owner.call('platform orders/list')).datas.list;
  expect(buyer_phone).toBe('13000000133');
});

test('also where all plans of a folder are in one order, unless others have changed that', async () => {
  const { planid: id } = (await owner.call('platform userplan/create', planFields('一楼', { plan_type: 1 }))).datas;
  const ids = [id];
  for (const name of ['二楼', '三楼']) {
    const { datas } = await owner.call('platform userplan/create', planFields(name, { plan_type: 1, parent_id: id }));
    ids.push(datas.planid);
  }
  const buyer = { buyer_name: '李先生', buyer_phone: '13900000002' };
  await owner.call('platform orders/batchOrder', { id: ids.join(), ...buyer });
  const { order_time } = (await owner.call('platform userplan/getone', { id })).datas;
  const correct = (customertel: string): Promise<any> =>
    owner.call('platform userplan/updatePlans', { id, customertel, order_time });
  expect((await correct('13000000133')).datas).toBe('方案更新成功');
  const [{ buyer_phone, order_id }] = (await owner.call('platform orders/list')).datas.list;
  expect([buyer_phone, (await correct('13000000144')).code]).toEqual(['13000000133', 400]);

  // Each plan has it by itself, too.
  await owner.call('platform orders/delete', { id: order_id });
  const plans = ids.map(async (plan) => (await owner.call('platform userplan/getone', { id: plan })).datas.customertel);
  expect(await Promise.all(plans)).toEqual(ids.map(() => '13000000133'));
});

describe('rights', () => {
  test('a clerk reads the orders of others and changes own ones', async () => {
    const id = await order(clerk, [await savePlan(clerk, '客厅')]);
    const { rec_id } = (await open(id, clerk2)).extend_order_goods[0];
    const attempts: [string, Fields][] = [
      ['upedit', { editid: id, staten: 2 }],
      ['updatePreOrder', { order_id: id, buyer_name: 'x' }],
      ['delete', { id }],
      ['delete_goods', { id: rec_id }],
      ['goodsremark', { editid: rec_id, remark: 'x' }],
      ['allcopy', { order_id: id, rec_id }],
      ['imgup', { orderid: id, file: photo() }],
    ];
    for (const [call, fields] of attempts) expect((await orders(clerk2, call, fields)).code, call).toBe(400);
    const passOn = { order_id: id, clerk_id: 'c3' };
    expect((await orders(clerk, 'updatePreOrder', passOn)).datas.error).toMatch(/没有权限/);
    expect((await orders(clerk, 'delete', { id })).code).toBe(200);
    expect(await listed(owner)).toEqual([]);
  });

  test('another store’s order doesn’t exist', async () => {
    const id = await order(owner, []);
    const neighbour = await new Client(backend.url).signIn('neighbour');
    expect(await orders(neighbour, 'getone', { id })).toEqual({ code: 400, datas: { error: '订单不存在' } });
    expect((await orders(neighbour, 'upedit', { editid: id, staten: 2 })).code).toBe(400);
  });

  test('who is kept to own orders sees no others, and nothing of the factory', async () => {
    const trainee = await new Client(backend.url).signIn('trainee');
    const id = await order(owner, []);
    const own = await order(trainee, []);
    expect((await listed(trainee)).map(({ order_id }) => order_id)).toEqual([own]);
    expect((await orders(trainee, 'getnum')).datas.all).toBe('1');
    expect((await orders(trainee, 'getone', { id })).code).toBe(400);
    expect((await trainee.call('erp orders/list', { erpservice: 1 })).code).toBe(400);
    const planid = await savePlan(trainee, '客厅');
    expect((await trainee.call('erp orders/addo', { planid, saveAs: '0', num: 1 })).code).toBe(400);
    expect((await owner.call('erp orders/list')).datas.list).toEqual([]);
  });
});

describe('customers', () => {
  const customers = async (client: Client, fields: Fields = {}): Promise<any[]> =>
    (await client.call('platform client/list', { currentPage: 1, pageSize: 50, ...fields })).datas.list;

  test('are found, changed in part and taken away', async () => {
    const fields = { true_name: '钱先生', buyer_phone: '13000000999', province_id: 10, city_id: 102, area_id: '10201' };
    const { datas: id } = await clerk.call('platform client/create', { ...fields, room_number: '502' });
    expect((await customers(owner, { keyword: '0999' }))[0]).toMatchObject({
      id,
      true_name: '钱先生',
      mob_phone: '13000000999',
      area_info: '东岚省 青溪市 上溪区',
      clerk_id: 'c1',
      member_truename: '陈店员',
      room_number: '502',
    });
    const change = (client: Client) => client.call('platform client/update', { id, buyer_phone: '13000000998' });
    expect((await change(clerk2)).code).toBe(400);
    expect((await change(clerk)).datas).toBe(id);
    expect((await customers(owner, { buyer_name: '钱' }))[0]).toMatchObject({
      mob_phone: '13000000998',
      room_number: '502',
    });
    // The ERP servers' clients know no other call for a change.
    const again = { true_name: '钱先生', buyer_phone: '13000000998', room_number: '503' };
    expect((await owner.call('erp client/create', again)).datas).toBe(id);
    expect((await owner.call('platform client/delete', { id })).code).toBe(200);
    expect(await customers(owner, { keyword: '钱先生' })).toEqual([]);
  });

  test('name the estates that their own store offers, and no other', async () => {
    const estate = { community_name: '望江苑', project_address: '江边路8号', province_id: 10, city_id: 102 };
    await clerk.call('platform client/create', { true_name: '钱先生', buyer_phone: '13000000999', ...estate });
    const neighbour = await new Client(backend.url).signIn('neighbour');
    const estates = async (client: Client, fields: Fields): Promise<object[]> =>
      (await client.call('platform scheme_public/get_community', fields)).datas.list;
    expect(await estates(owner, { city: 102, querty: '望江' })).toMatchObject([
      { name: '望江苑', street: '江边路8号' },
    ]);
    expect(await estates(owner, { city: 101, querty: '望江' })).toEqual([]);
    expect((await estates(owner, {})).length).toBeGreaterThan(1);
    expect(await estates(neighbour, {})).toEqual([]);
  });

  test('of others are hidden where the account says so', async () => {
    const trainee = await new Client(backend.url).signIn('trainee');
    expect((await customers(clerk, { clerk_id: 'all' })).length).toBeGreaterThan(8);
    expect(await customers(trainee, { clerk_id: 'all' })).toEqual([]);
    expect((await customers(clerk, { clerk_id: 'c1' })).every(({ clerk_id }) => clerk_id === 'c1')).toBe(true);
  });

  test('stay as they are where the store’s settings say so, by whatever call', async () => {
    const demo = buildDemoStore();
    const settings = { ...demo.settings, design_customer_edit: 2 };
    const program = await startBackend({ port: 0, dataDir: ':memory:', demo: { ...demo, settings } });
    const client = await new Client(program.url).signIn('demo');
    const [{ id, mob_phone, room_number, true_name }] = await customers(client);
    expect((await client.call('platform client/update', { id, room_number: '1' })).code).toBe(400);
    const again = { true_name, buyer_phone: mob_phone, room_number: '1' };
    expect((await client.call('erp client/create', again)).datas).toBe(id);
    expect((await customers(client))[0].room_number).toBe(room_number);
    await program.close();
  });
});

type Known = { id: string; rec_id: string; customer: string; plan: string };
test.each<[string, (ids: Known) => Fields, (ids: Known) => Promise<any>, string]>([
  [
    'client/update',
    ({ customer: id }) => ({ id }),
    async ({ customer }) =>
      (await owner.call('platform client/list')).datas.list.find(({ id }: any) => id === customer),
    'client_remark',
  ],
  ['orders/updatePreOrder', ({ id: order_id }) => ({ order_id }), ({ id }) => open(id), 'buyer_name'],
  ['orders/update', ({ id: editid }) => ({ editid }), ({ id }) => open(id), 'buyer_name'],
  ['orders/updateOrder', ({ id: orderid }) => ({ orderid }), ({ id }) => open(id), 'buyer_name'],
  [
    'orders/goodsremark',
    ({ rec_id: editid }) => ({ editid }),
    async ({ id }) => (await open(id)).extend_order_goods[0],
    'user_color',
  ],
  [
    'orders/updategoods',
    ({ rec_id }) => ({ rec_id }),
    async ({ id }) => (await open(id)).extend_order_goods[0],
    'goods_remark remark',
  ],
  [
    'userplan/updatePlans',
    ({ plan: id }) => ({ id }),
    async ({ plan: id }) => (await owner.call('platform userplan/getone', { id })).datas,
    'order_remark',
  ],
])('%s is refused when it began with a record that others have changed since', async (call, target, read, names) => {
  const [field, key = field] = names.split(' ');
  const customer = (await clerk.call('platform client/create', { true_name: '钱先生', buyer_phone: '13000000999' }))
    .datas;
  const plan = await savePlan(clerk, '客厅');
  const id = await order(clerk, [plan]);
  const ids = { id, customer, plan, rec_id: (await open(id)).extend_order_goods[0].rec_id };
  const change = (client: Client, text: string, more: Fields = {}) =>
    client.call(`platform ${call}`, { ...target(ids), [field!]: text, ...more });

  // All within one second.
  const { edit_time: base_time } = await read(ids);
  expect(base_time).toBeGreaterThan(0);
  const press = { base_time, request_id: `press ${call}` };
  const first = await change(clerk, '一', press);
  const { edit_time } = await read(ids);
  const late = await change(owner, '二', { base_time });
  expect(late).toMatchObject({ code: 400, datas: { edit_time, edit_name: '陈店员' } });
  expect((await change(owner, '三', { base_time: edit_time })).code).toBe(200);
  expect(await change(clerk, '一', press)).toEqual(first); // a repeat, whose first arrival is no change by others
  expect((await read(ids))[key!]).toBe('三');
  expect((await change(clerk, '四')).code).toBe(200); // by a client that knows no such thing
});

test('nobody deletes or sends on what others have changed since they saw it', async () => {
  const customer = (await clerk.call('platform client/create', { true_name: '钱先生', buyer_phone: '13000000999' }))
    .datas;
  const plan = await savePlan(clerk, '客厅');
  const id = await order(clerk, [await savePlan(clerk, '主卧'), await savePlan(clerk, '次卧')]);
  const [first, second] = (await open(id)).extend_order_goods;
  const seen = {
    plan: (await owner.call('platform userplan/getone', { id: plan })).datas.edit_time,
    customer: (await owner.call('platform client/list')).datas.list[0].edit_time,
    line: second.edit_time,
    order: (await open(id)).changed_time,
  };
  await clerk.call('platform userplan/updatePlans', { id: plan, order_remark: '改' });
  await clerk.call('platform client/update', { id: customer, client_remark: '改' });
  await orders(clerk, 'goodsremark', { editid: second.rec_id, user_color: '白' });

  const refused = async (call: string, fields: Fields): Promise<string> =>
    (await owner.call(`platform ${call}`, fields)).datas.error;
  expect([
    await refused('userplan/delete', { id: plan, base_time: seen.plan }),
    await refused('client/delete', { id: customer, base_time: seen.customer }),
    await refused('orders/delete_goods', { id: second.rec_id, base_time: seen.line }),
    await refused('orders/upedit', { editid: id, staten: 2, base_time: seen.order }),
    await refused('orders/delete', { id, base_time: seen.order }),
  ]).toEqual(['方案', '顾客', '子订单', '订单', '订单'].map((what) => `陈店员 已修改该${what}，请核对后重试`));

  const { changed_time: base_time } = await open(id);
  await control('clock', { add: 60 });
  await orders(clerk, 'delete_goods', { id: first.rec_id });
  expect(await refused('orders/upedit', { editid: id, staten: 2, base_time })).toContain('陈店员 已修改');
  const { changed_time } = await open(id);
  expect((await orders(owner, 'upedit', { editid: id, staten: 2, base_time: changed_time })).code).toBe(200);
  expect((await owner.call('platform userplan/delete', { id: plan })).code).toBe(200); // by a client that knows no such thing
});

describe('what an order works by', () => {
  const plan = (client: Client, call: string, fields: Fields) => client.call(`platform userplan/${call}`, fields);
  const change = (client: Client, planid: string) => plan(client, 'create', planFields('改', { planid }));
  const upedit = (editid: string, staten: number) => orders(owner, 'upedit', { editid, staten });

  test('can’t be deleted until the order is', async () => {
    const id = await savePlan(clerk, '客厅');
    const orderID = await order(clerk, [id]);
    const { order_sn } = await open(orderID);
    expect((await owner.call('platform userplan/list')).datas.list).toMatchObject([{ id, order_sn }]);
    expect((await plan(owner, 'delete', { id })).datas.error).toContain(order_sn);
    await orders(owner, 'delete', { id: orderID });
    expect((await plan(clerk, 'delete', { id })).code).toBe(200);
  });

  test('is changed by who may change the order, as long as that is possible', async () => {
    // The owner takes over a clerk's plan; a colleague gets a copy of it.
    const id = await savePlan(clerk, '客厅');
    const ofOwner = await order(owner, [id]);
    const { extend_order_goods: copies } = await open(await order(clerk2, [id]));
    expect([(await change(clerk, id)).datas.error, (await change(owner, id)).code]).toEqual([
      expect.stringContaining((await open(ofOwner)).order_sn),
      200,
    ]);
    expect(copies[0].plan_id).not.toBe(id);
    expect((await change(clerk2, copies[0].plan_id)).code).toBe(200);
    for (const state of [2, 3, 4]) await upedit(ofOwner, state);
    expect((await change(owner, id)).datas.error).toMatch(/已下单/);
  });

  test('is a copy of a colleague’s plan, by whatever call', async () => {
    const id = await savePlan(owner, '客厅');
    const placed = (await orders(clerk, 'addo', { planid: id, saveAs: 0, num: 1, ...INTENTION })).datas;
    const added = (await orders(clerk, 'addgoods', { orderid: placed.orderid, planid: id, saveAs: 0, num: 1 })).datas;
    const bound = { planid: id, orderid: placed.orderid, rec_id: placed.rec_id };
    const updated = (await orders(clerk, 'updategoods', bound)).datas;
    expect(new Set([id, placed.plan_id, added.plan_id, updated.plan_id]).size).toBe(4);
  });

  test.each([
    ['型材', { code: 'section_frame', profileID: '404' }],
    ['玻璃', { code: 'glass', glassID: '404' }],
    ['五金', { code: 'metal_fan', profileID: '404' }],
  ])('with %s that the shop no longer has is neither ordered nor placed', async (kind, gone) => {
    const offered = [
      { code: 'frame' },
      { code: 'section_frame', profileID: '101' },
      { code: 'metal_fan', profileID: '651' },
      { code: 'metal_fan', profileID: '0' },
      { code: 'fan', id: 'divided', railID: 'R0001' },
      { code: 'glass', glassID: '404', parentID: 'divided' },
    ];
    const draw = (...more: object[]): Fields => ({
      schemeJSON: base64(JSON.stringify({ parts: [...offered, ...more] })),
    });
    const planid = await savePlan(owner, '客厅', draw());
    const id = await order(owner, [planid]);
    await savePlan(owner, '客厅', { planid, ...draw(gone) });
    for (const state of [2, 3]) expect((await upedit(id, state)).code).toBe(200);
    expect((await upedit(id, 4)).datas.error).toMatch(new RegExp(`^子订单 D\\d+-01 的${kind}已停用`));
    const again = await orders(owner, 'batchOrder', { ...INTENTION, id: planid, order_type: '1' });
    expect(again.datas.error).toContain(`方案“客厅”的${kind}已停用`);
  });

  test.each([
    ['deleted', (planid: string) => plan(owner, 'delete', { id: planid }), '已被删除，不能恢复'],
    ['ordered elsewhere', (planid: string) => order(owner, [planid]), /已在订单 D\d+ 中，不能恢复/],
    // Twice: the first time may be that of the deletion, in seconds.
    [
      'drawn on',
      async (planid: string) => [await savePlan(owner, '主卧', { planid }), await savePlan(owner, '主卧', { planid })],
      '在删除后已被修改',
    ],
  ])('stay as they were for a line to come back: %s', async (_how, change, reason) => {
    const plans = [await savePlan(owner, '客厅'), await savePlan(owner, '主卧')];
    const id = await order(owner, plans);
    const [, line] = (await open(id)).extend_order_goods;
    await orders(owner, 'delete_goods', { id: line.rec_id });
    await change(plans[1]!);
    const restored = await orders(owner, 'restoreGoods', { rec_id: line.rec_id });
    expect(restored.datas.error).toMatch(reason);
    expect(restored.datas.error).toContain(`子订单 ${line.goods_sn} 的方案`);
    for (const state of [2, 3, 4]) expect((await upedit(id, state)).code).toBe(200);
  });
});
