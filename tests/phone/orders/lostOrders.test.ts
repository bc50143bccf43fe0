import { readFileSync } from 'node:fs';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { CustomerForm } from '@phone/comm/forms/CustomerForm';
import { BatchOrder } from '@phone/comm/orders/BatchOrder';
import { changeOrder } from '@phone/comm/orders/orderChanges';
import { describePlan } from '@phone/comm/orders/cardInfo';
import { NewIntention } from '@phone/comm/orders/NewIntention';
import { sendLeftPhotos } from '@phone/comm/orders/sendPhoto';
import { addCustomer, giveUpCustomer } from '@phone/comm/newCustomer';
import type { Fields } from '@phone/comm/requests/plusHttp';
import { askPlans, changePlan, refusesDeletion } from '@phone/comm/plans';
import { CustomersModel } from '@phone/pages/customKX/CustomersModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { until } from '@tests/fixtures/until';
import { type RunningBackend } from '../../../backend/server';
import { base64, Client, planFields, startForTest } from '../../backend/client';
import { connectPhone, control } from '../connectPhone';

let backend: RunningBackend;
let owner: Client;
let phone: TestPhone;

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
beforeEach(async () => {
  await control(backend, 'reset', {});
  owner = await new Client(backend.url).signIn('demo');
  phone = await connectPhone(backend, 'demo');
  await useStore().needMember();
});

/** The work is done, and its answer gets lost. */
const loseAnswer = (match: string, action = 'drop'): Promise<unknown> =>
  control(backend, 'faults', { match: `platform ${match}`, action, after: true, times: 1 });
const orders = async (): Promise<any[]> => (await owner.call('platform orders/list')).datas.list;

const AREA = { area_info: '东岚省 岚城市 湖东区', area_arr: ['10', '101', '10101'] };

test.each(['drop', 'code500'])('an intention is one order, with what was typed last: %s', async (how) => {
  const form = new NewIntention(false, () => {});
  Object.assign(form.fields, { ...AREA, buyer_name: '周雅琴', buyer_phone: '13000000101', street: '滨湖路10号' });
  await loseAnswer('orders/createPreOrder', how);
  expect([await form.submit(), form.order.notice]).toEqual([false, expect.stringContaining('最近的订单是 D')]);
  form.fields.buyer_phone = '13000000102';
  form.fields.street = '滨湖路12号';
  expect([await form.submit(), phone.toasts.at(-1)]).toEqual([true, '意向单创建成功']);
  expect(await orders()).toMatchObject([
    { buyer_phone: '13000000102', extend_order_common: { street: '滨湖路12号', house_imgarr: [] } },
  ]);

  // The next one is somebody else's.
  Object.assign(form.fields, { ...AREA, buyer_name: '李先生', buyer_phone: '13000000103', street: '滨湖路14号' });
  expect([await form.submit(), (await orders()).length]).toEqual([true, 2]);

  // Who has read that it arrived, and fills in another form, wants another order.
  await loseAnswer('orders/createPreOrder');
  form.fields.buyer_phone = '13000000104';
  expect([await form.submit(), form.order.notice]).toEqual([false, expect.stringContaining('最近的订单是 D')]);
  const next = new NewIntention(false, () => {});
  Object.assign(next.fields, form.fields);
  expect([await next.submit(), (await orders()).length]).toEqual([true, 4]);
});

test('what others correct while an answer is missing stays, when the rest is sent once more', async () => {
  const intention = new NewIntention(false, () => {});
  Object.assign(intention.fields, { ...AREA, buyer_name: '周雅琴', buyer_phone: '13000000101', street: '滨湖路10号' });
  await loseAnswer('orders/createPreOrder');
  await intention.submit();
  const [{ order_id }] = await orders();
  await owner.call('platform orders/updatePreOrder', { order_id, address: '滨湖路12号' });
  intention.fields.order_message = '加急';
  expect(await intention.submit()).toBe(true);
  expect(await orders()).toMatchObject([{ extend_order_common: { street: '滨湖路12号', order_message: '加急' } }]);

  // Whoever they have corrected is still the same customer.
  const customers = async (): Promise<any[]> =>
    (await owner.call('platform client/list', { keyword: '罗敏' })).datas.list;
  const customer = { true_name: '罗敏', mob_phone: '13000000101', project_address: '滨湖路10号', client_remark: '' };
  await loseAnswer('client/create');
  await addCustomer(customer);
  const [{ id }] = await customers();
  const correction = { project_address: '滨湖路12号', mob_phone: '13000000102' };
  await owner.call('platform client/update', { id, ...correction });
  await addCustomer({ ...customer, client_remark: '加急' });
  expect([await customers(), phone.questions]).toMatchObject([[{ id, ...correction, client_remark: '加急' }], []]);

  // Unless the same was corrected here.
  phone.agrees = false;
  await loseAnswer('client/create');
  await addCustomer(customer);
  await owner.call('platform client/update', { id: (await customers())[0].id, client_remark: '老客户' });
  await addCustomer({ ...customer, client_remark: '加急' });
  expect((await customers())[0].client_remark).toBe('老客户');
  expect(phone.questions).toMatchObject([{ content: expect.stringContaining('“老客户”') }]);
});

test.each([
  ['stays, as the user reads', false, '门槛做低', ['“门槛做低”', '请在订单中核对']],
  ['gives way', true, '加急', ['“门槛做低”']],
])('what others have written where an order is corrected %s', async (_what, agrees, remark, texts) => {
  phone.agrees = agrees;
  const asked = texts.map((text) => ({ content: expect.stringContaining(text) }));
  const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
  const intention = new NewIntention(false, () => {});
  const batch = new BatchOrder();
  Object.assign(intention.fields, { ...AREA, buyer_name: '周雅琴', buyer_phone: '13000000101', street: '滨湖路10号' });
  Object.assign(batch.fields, { ...AREA, customername: '李先生', customertel: '13000000103', order_type: '21' });
  for (const [call, submit, correct] of [
    ['createPreOrder', () => intention.submit(), () => (intention.fields.order_message = '加急')],
    ['batchOrder', () => batch.submit('客厅', [planid]), () => (batch.fields.order_remark = '加急')],
  ] as const) {
    phone.questions.length = 0;
    await loseAnswer(`orders/${call}`);
    await submit();
    const [{ order_id }] = await orders();
    await owner.call('platform orders/updatePreOrder', { order_id, order_message: '门槛做低' });
    correct();
    expect([await submit(), phone.questions]).toMatchObject([true, asked]);
    expect((await orders())[0]).toMatchObject({ order_id, extend_order_common: { order_message: remark } });
  }
});

test('an intention that is taken up after a reload has each photo once, also one that had to wait', async () => {
  const photos = ['_doc/1.jpg', '_doc/2.jpg'];
  const photo = new Blob([readFileSync('backend/demo/pictures/day.jpg')]);
  for (const path of photos) await phone.files.write(path, photo);
  const fill = (images: string[]): NewIntention => {
    const form = Object.assign(new NewIntention(false, () => {}), { images });
    Object.assign(form.fields, { ...AREA, buyer_name: '周雅琴', buyer_phone: '13000000101', street: '滨湖路10号' });
    return form;
  };
  await loseAnswer('orders/createPreOrder');
  await control(backend, 'faults', { match: 'platform orders/list', action: 'drop', times: 1 });
  expect(await fill(photos.slice(0, 1)).submit()).toBe(false);
  const later = fill(photos);
  for (const call of ['getone', 'imgup'])
    await control(backend, 'faults', { match: `platform orders/${call}`, action: 'drop', times: 1 });
  expect([await later.submit(), await later.submit()]).toEqual([false, true]);
  await sendLeftPhotos();
  const [order, ...others] = await orders();
  expect([order.extend_order_common.house_imgarr.length, others]).toEqual([2, []]);

  // One that was taken out of the form since has arrived all the same.
  await phone.files.write(photos[0]!, photo);
  const wrong = fill(photos.slice(0, 1));
  await loseAnswer('orders/createPreOrder');
  expect([await wrong.submit(), phone.questions]).toEqual([false, []]);
  wrong.images = [];
  expect(await wrong.submit()).toBe(true);
  expect(phone.questions).toMatchObject([{ content: expect.stringContaining('请在订单中核对') }]);
});

test('who goes on with the draft of an order without an answer has one order', async () => {
  const form = new NewIntention(false, () => {});
  Object.assign(form.fields, { ...AREA, buyer_name: '周雅琴', buyer_phone: '13000000101', street: '滨湖路10号' });
  await loseAnswer('orders/createPreOrder');
  expect([await form.submit(), form.order.notice]).toEqual([false, expect.stringContaining('最近的订单是 D')]);
  const draft = JSON.stringify(form.contents);
  StorageUtil.local.removeItem(StorageUtil.CALLS); // a draft may be taken up much later
  const later = new NewIntention(false, () => {});
  later.restore(JSON.parse(draft));
  expect([await later.submit(), later.order.notice]).toEqual([false, form.order.notice]);
  expect([await later.submit(), (await orders()).length]).toEqual([true, 1]);

  // Who gives the draft up orders once more.
  await loseAnswer('orders/createPreOrder');
  await control(backend, 'faults', { match: 'platform orders/list', action: 'drop', times: 1 });
  expect(await later.submit()).toBe(false);
  const another = new NewIntention(false, () => {});
  another.order.giveUp();
  Object.assign(another.fields, { ...later.fields, order_message: '另一单' });
  expect([await another.submit(), (await orders()).length]).toEqual([true, 3]);
  later.order.giveUp();
  later.fields.order_message = '第三单';

  // Somebody else on the same phone orders for the same customer.
  await loseAnswer('orders/createPreOrder');
  await control(backend, 'faults', { match: 'platform orders/list', action: 'drop', times: 1 });
  expect(await later.submit()).toBe(false);
  phone = await connectPhone(backend, 'clerk');
  await useStore().needMember();
  const other = new NewIntention(false, () => {});
  Object.assign(other.fields, later.fields);
  expect([await other.submit(), (await orders()).length]).toEqual([true, 5]);
});

test('an intention that hasn’t arrived has what was typed last, also when it can’t be corrected any more', async () => {
  const form = new NewIntention(false, () => {});
  Object.assign(form.fields, { ...AREA, buyer_name: '冯晓彤', buyer_phone: '13000000112', street: '滨湖路10号' });
  form.fields.order_message = '门洞1200';
  await control(backend, 'faults', { match: 'platform orders/createPreOrder', action: 'status', times: 1 });
  expect(await form.submit()).toBe(false);
  form.fields.order_message = '门洞1260';
  await control(backend, 'faults', { match: 'platform orders/updatePreOrder', action: 'status', times: 1 });
  expect([await form.submit(), phone.questions.length]).toEqual([true, 1]);
  expect(await orders()).toMatchObject([{ extend_order_common: { order_message: '门洞1260' } }]);

  // One that has arrived is as it was sent first, however often answers get lost.
  form.fields.buyer_phone = '13000000102';
  form.fields.buyer_name = '李先生';
  for (const text of ['门洞900', '门洞960']) {
    form.fields.order_message = text;
    await loseAnswer('orders/createPreOrder');
    expect(await form.submit()).toBe(false);
  }
  expect(await form.submit()).toBe(true);
  expect((await orders())[0]).toMatchObject({ extend_order_common: { order_message: '门洞960' } });
});

test('several plans are ordered once', async () => {
  const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
  const form = new BatchOrder();
  Object.assign(form.fields, { ...AREA, customername: '周雅琴', customertel: '13000000101', order_type: '21' });
  await loseAnswer('orders/batchOrder');
  expect(await form.submit('客厅', [planid])).toBe(false);
  Object.assign(form.fields, { order_remark: '急', order_type: '22' });
  expect(await form.submit('客厅', [planid])).toBe(true);
  expect(phone.questions).toMatchObject([{ content: expect.stringContaining('请在订单中核对') }]); // of its windows' type
  expect(await orders()).toMatchObject([
    { extend_order_common: { order_message: '急' }, extend_order_goods: [{ plan_id: planid }] },
  ]);

  // The app was closed before the user could read of it.
  Object.assign(form.fields, { customername: '李先生', customertel: '13000000103' });
  await loseAnswer('orders/batchOrder');
  await control(backend, 'faults', { match: 'platform orders/list', action: 'drop', times: 1 });
  expect(await form.submit('客厅', [planid])).toBe(false);
  const later = new BatchOrder();
  Object.assign(later.fields, form.fields);
  expect([await later.submit('客厅', [planid]), later.order.notice]).toEqual([
    false,
    expect.stringContaining('李先生'),
  ]);
  expect([await later.submit('客厅', [planid]), (await orders()).length]).toEqual([true, 2]);

  // Who has left the form and orders the same plans with another remark wants another order, too.
  await loseAnswer('orders/batchOrder');
  await control(backend, 'faults', { match: 'platform orders/list', action: 'drop', times: 1 });
  expect(await later.submit('客厅', [planid])).toBe(false);
  later.giveUp();
  later.fields.order_remark = '第二单';
  expect([await later.submit('客厅', [planid]), (await orders()).length]).toEqual([true, 4]);

  // What is found out about an order after its form was left isn't said in the next one.
  await loseAnswer('orders/batchOrder');
  await control(backend, 'faults', { match: 'platform orders/list', action: 'delay', ms: 100, times: 1 });
  const pressed = later.submit('客厅', [planid]);
  await until(() => expect(later.order.notice).not.toBe(''));
  later.giveUp();
  expect([await pressed, later.order.notice, later.contents.unanswered]).toEqual([false, '', null]);
  later.fields.order_remark = '第三单';

  // Other plans are another order, also when the last one's answer was lost.
  await loseAnswer('orders/batchOrder');
  const other = (await owner.call('platform userplan/create', planFields('主卧'))).datas.planid;
  expect([await later.submit('主卧', [other]), await later.submit('客厅', [planid])]).toEqual([false, true]);
  expect(await orders()).toHaveLength(7);
});

test('who repeats an order corrects that one alone, and makes it anew only by choice when a colleague has taken it away', async () => {
  const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
  const buyer = { buyer_name: '孙立群', buyer_phone: '13000000104' };
  const form = new BatchOrder();
  const order = async (remark: string): Promise<boolean> => {
    const person = { customername: buyer.buyer_name, customertel: buyer.buyer_phone };
    Object.assign(form.fields, { ...AREA, ...person, order_type: '21', order_remark: remark });
    return form.submit('客厅', [planid]);
  };
  await loseAnswer('orders/batchOrder');
  expect(await order('')).toBe(false);
  await owner.call('platform orders/createPreOrder', { ...buyer, street: '1', order_message: '门槛做低' });
  expect(await order('周六装')).toBe(true);
  const remarks = async () => (await orders()).map((one) => one.extend_order_common.order_message);
  expect(await remarks()).toEqual(['门槛做低', '周六装']);

  await loseAnswer('orders/batchOrder');
  expect(await order('周日装')).toBe(false);
  const [{ order_id: id }] = await orders();
  await owner.call('platform orders/delete', { id });
  phone.agrees = false;
  expect([await order('周日装'), await remarks()]).toEqual([false, ['门槛做低', '周六装']]);
  expect(phone.questions).toMatchObject([{ content: expect.stringContaining('删除或转给了其他业务员') }]);
  expect([await order('周日装'), await remarks()]).toEqual([true, ['周日装', '门槛做低', '周六装']]);
});

test.each([
  ['a discount', { modified: true }],
  ['scaffold', { items: [{ label: '脚手架', isCustom: true }] }],
])('a plan with %s that is ordered for somebody else as well stays that of its customer', async (_what, sheet) => {
  const priceJSON = base64(JSON.stringify(sheet));
  const orderJSON = base64(JSON.stringify([{ editType: '2', label: '备注', value: '左边有管道' }]));
  const fields = planFields('客厅', { count: 2, priceJSON, orderJSON, install: '书房' });
  const { planid: id } = (await owner.call('platform userplan/create', fields)).datas;
  const { install, order_file, plan_num, pricejson_file } = (await owner.call('platform userplan/getone', { id }))
    .datas;
  const form = new BatchOrder();
  const known = { planname: '周雅琴客厅', install, order_file, plan_num, pricejson_file };
  form.open([{ id, ...known, customername: '周雅琴', customertel: '13000000101' }]);
  const linePlans: string[] = [];
  for (const [customername, customertel] of [
    ['李先生', '13000000103'],
    ['周雅琴', '13000000101'],
  ]) {
    Object.assign(form.fields, { ...AREA, customername, customertel, order_type: '21' });
    expect(await form.submit('客厅', [id])).toBe(true);
    linePlans.unshift((await orders())[0].extend_order_goods[0].plan_id);
  }
  expect(linePlans).toEqual([id, expect.not.stringMatching(`^${id}$`)]);
  expect(phone.questions.map(({ content }) => content)).toEqual([
    [
      '以下内容沿用自原方案：',
      '周雅琴客厅：方案名称，报价（为原顾客调整过），数量 2 樘，安装位置“书房”，备注“左边有管道”',
      '是否继续下单？',
    ].join('\n'),
  ]);
});

test('who orders windows of two houses at once reads which one goes to the wrong one', async () => {
  const places = { 客厅: '云栖路28号', 主卧: '云栖路28号3单元', 父母家: '锦绣路9号' };
  const plans = await Promise.all(
    Object.entries(places).map(async ([planname, project_address]) => {
      const { planid: id } = (await owner.call('platform userplan/create', planFields(planname))).datas;
      return { id, planname, project_address, customername: '孙倩', customertel: '13000000101' };
    }),
  );
  const form = new BatchOrder();
  form.open(plans);
  Object.assign(form.fields, { ...AREA, project_address: '云栖路28号3单元', order_type: '21' });
  await form.submit(
    '孙宅',
    plans.map(({ id }) => id),
  );
  expect(phone.questions.map(({ content }) => content)).toEqual([
    '父母家 的工程地址“锦绣路9号”与订单不同\n是否继续下单？',
  ]);
});

test('a step that was taken is confirmed when it is taken again, and taken anew later on', async () => {
  await owner.call('platform orders/createPreOrder', { buyer_name: '周雅琴', buyer_phone: '13000000101', street: '1' });
  const [{ order_id: editid }] = await orders();
  const go = (call: 'upedit' | 'backedit', staten: number): Promise<boolean> =>
    changeOrder(call, { editid, staten }, { order: editid });
  await loseAnswer('orders/upedit');
  expect([await go('upedit', 2), await go('upedit', 2)]).toEqual([false, true]);
  expect([await go('backedit', 1), await go('upedit', 2), (await orders())[0].order_state]).toEqual([true, true, '2']);
});

test.each(['drop', 'code500'])('a new customer is one, with the name that was typed last: %s', async (how) => {
  const model = new CustomersModel();
  const wish = { true_name: '新顾', mob_phone: '13811112222', project_address: '滨湖路10号', client_sn: '' };
  await loseAnswer('client/create', how);
  expect(await model.save(wish)).toBe(false);
  const later = new CustomersModel(); // after a reload
  expect(await later.save({ ...wish, true_name: '新顾客' })).toBe(true);
  const find = async (): Promise<any[]> =>
    (await owner.call('platform client/list', { keyword: '13811112222' })).datas.list;
  expect(await find()).toMatchObject([{ true_name: '新顾客', client_sn: expect.stringMatching(/^C\d+$/) }]);

  // Who has read that they are there, and adds one of the same name, means another one.
  expect([await later.save({ ...wish, true_name: '新顾客' }), (await find()).length]).toEqual([true, 2]);
});

test('who corrects one thing after the other while answers get lost has one customer, as typed last', async () => {
  const model = new CustomersModel();
  const wish = { true_name: '新顾', mob_phone: '13811112222', client_remark: '加急' };
  await loseAnswer('client/create');
  expect(await model.save(wish)).toBe(false);
  for (const correction of [{ client_remark: '周六装' }, { client_remark: '周日装' }, { mob_phone: '13811112223' }]) {
    await loseAnswer('client/update');
    expect(await model.save({ ...wish, ...correction })).toBe(false);
  }
  const last = { ...wish, mob_phone: '13811112223', true_name: '新顾客' };
  expect([await model.save(last), phone.questions]).toEqual([true, []]);
  expect((await owner.call('platform client/list', { keyword: '新顾' })).datas.list).toMatchObject([last]);
});

test('a new customer who is saved from two forms after a lost answer keeps what only one of them says', async () => {
  const more = { client_remark: '加急', client_sn: '' };
  for (const [true_name, first, second] of [
    ['顾客甲', more, {}],
    ['顾客乙', {}, more],
  ] as const) {
    const person = { true_name, mob_phone: '13811112222' };
    await loseAnswer('client/create');
    expect(await addCustomer({ ...person, ...first })).toBeNull();
    giveUpCustomer();
    await addCustomer({ ...person, ...second });
    const { list } = (await owner.call('platform client/list', { keyword: true_name })).datas;
    expect(list).toMatchObject([{ client_remark: '加急', client_sn: expect.stringMatching(/^C\d+$/) }]);
  }
});

test('who takes back a customer’s number that arrived without an answer has the former one', async () => {
  const form = new BatchOrder();
  Object.assign(form.fields, { ...AREA, customername: '苏文', project_address: '滨湖路10号' });
  for (const customertel of ['13811117771', '13811117772', '13811117771']) {
    if (customertel.endsWith('2')) await loseAnswer('client/update');
    form.fields.customertel = customertel;
    await form.saveCustomer();
  }
  const { list } = (await owner.call('platform client/list', { keyword: '苏文' })).datas;
  expect([form.fields.customertel, phone.questions, list]).toMatchObject([
    '13811117771',
    [],
    [{ mob_phone: '13811117771' }],
  ]);
});

test('who corrects one thing after the other while answers get lost has one order, as typed last', async () => {
  let form = new NewIntention(false, () => {});
  Object.assign(form.fields, { ...AREA, buyer_name: '冯晓', buyer_phone: '13000000112', street: '滨湖路10号' });
  await control(backend, 'faults', { match: 'platform orders/createPreOrder', action: 'drop', times: 1 });
  expect(await form.submit()).toBe(false);
  for (const correction of [{ order_message: '门洞1260' }, { order_message: '', buyer_phone: '13000000102' }]) {
    Object.assign(form.fields, correction);
    await loseAnswer('orders/createPreOrder');
    expect(await form.submit()).toBe(false);
  }
  for (let restarts = 0; restarts < 2; restarts++) {
    const draft = cloneJson(form.contents);
    form = new NewIntention(false, () => {});
    form.restore(draft);
  }
  form.fields.buyer_name = '冯晓彤';
  expect([await form.submit(), await form.submit(), phone.questions]).toEqual([false, true, []]);
  const last = { buyer_name: '冯晓彤', buyer_phone: '13000000102', extend_order_common: { order_message: '' } };
  expect(await orders()).toMatchObject([last]);
});

test('what was deleted after a lost answer is made anew', async () => {
  const form = new NewIntention(false, () => {});
  Object.assign(form.fields, { ...AREA, buyer_name: '重做', buyer_phone: '13811114444', street: '滨湖路10号' });
  await loseAnswer('orders/createPreOrder');
  expect(await form.submit()).toBe(false);
  await owner.call('platform orders/delete', { id: (await orders())[0].order_id });
  expect([await form.submit(), await orders()]).toMatchObject([true, [{ buyer_name: '重做' }]]);

  const model = new CustomersModel();
  const wish = { true_name: '重做', mob_phone: '13811114444', project_address: '滨湖路10号' };
  const find = async (): Promise<any[]> =>
    (await owner.call('platform client/list', { keyword: '13811114444' })).datas.list;
  await loseAnswer('client/create');
  expect(await model.save(wish)).toBe(false);
  await owner.call('platform client/delete', { id: (await find())[0].id });
  expect([await model.save({ ...wish, project_address: '滨湖路12号' }), await find()]).toMatchObject([
    true,
    [{ project_address: '滨湖路12号' }],
  ]);
});

test('who goes on with the draft of a customer without an answer has one customer', async () => {
  const save = (wish: Fields): Promise<boolean> => new CustomersModel().save(wish);
  const form = new CustomerForm(false);
  await form.start();
  Object.assign(form.fields, { true_name: '新顾', mob_phone: '13811113333', project_address: '滨湖路10号' });
  await loseAnswer('client/create');
  expect(await form.submit(save)).toBe(false);
  const draft = JSON.stringify(form.contents);
  StorageUtil.local.removeItem(StorageUtil.CALLS);
  const later = new CustomerForm(false);
  await later.start();
  later.restore(JSON.parse(draft));
  expect(await later.submit(save)).toBe(true);
  StorageUtil.local.removeItem(StorageUtil.CALLS);
  expect(await form.submit(save)).toBe(true); // it has stayed open all the time
  expect((await owner.call('platform client/list', { keyword: '13811113333' })).datas.list).toHaveLength(1);
});

test('a customer who got no answer is one, also when somebody else is added first', async () => {
  const model = new CustomersModel();
  const [first, other] = ['甲', '乙'].map((true_name, i) => ({
    true_name,
    mob_phone: `1381111555${i}`,
    client_sn: '',
  }));
  await loseAnswer('client/create');
  expect(await model.save(first!)).toBe(false);
  giveUpCustomer();
  expect([await model.save(other!), await model.save(first!)]).toEqual([true, true]);
  // Of one name and one phone there is one, whatever else is typed in the next form.
  await loseAnswer('client/create');
  expect(await model.save({ ...first!, mob_phone: '13811115552' })).toBe(false);
  giveUpCustomer();
  expect(await model.save({ ...first!, mob_phone: '13811115552', project_address: '滨湖路12号' })).toBe(true);
  // An answer that was spoilt says nothing of who was made.
  const last = { ...first!, true_name: '丙' };
  await control(backend, 'faults', { match: 'platform client/create', action: 'drop', times: 1 });
  expect(await model.save(last)).toBe(false);
  await loseAnswer('client/create', 'nodatas');
  expect(await model.save(last)).toBe(true);
  const { list } = (await owner.call('platform client/list', { keyword: '1381111555' })).datas;
  expect(list.map(({ true_name }: { true_name: string }) => true_name)).toEqual(['丙', '甲', '乙', '甲']);
});

test('a plan in an order says so, and isn’t deleted', async () => {
  const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
  await owner.call('platform orders/batchOrder', { id: planid, buyer_name: '周雅琴', buyer_phone: '13000000101' });
  const [{ order_sn }] = await orders();
  const [plan] = (await askPlans('list', { type: 'simple' }))!.data.datas.list;
  expect(describePlan(plan).rows).toContainEqual(['所属订单', order_sn]);
  const sent = phone.requests.length;
  expect([refusesDeletion(plan), phone.toasts.at(-1), phone.requests.length]).toEqual([
    true,
    `订单 ${order_sn} 正在使用该方案，不能删除`,
    sent,
  ]);
  // An old list doesn't know it yet, but the server does.
  expect([await changePlan('delete', { id: planid }), phone.toasts.at(-1)]).toEqual([
    false,
    expect.stringContaining(order_sn),
  ]);
});
