import { beforeEach, expect, test, vi } from 'vitest';
import { BatchOrder } from '@phone/comm/orders/BatchOrder';
import { EditForm } from '@phone/comm/orders/EditForm';
import { NewIntention } from '@phone/comm/orders/NewIntention';
import type { OrderRecord } from '@phone/comm/orders/records';
import type { PlanRecord } from '@phone/comm/plans';
import { SearchForm, toOrderSearch } from '@phone/comm/orders/SearchForm';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { fieldsOf, startPhone } from '../../startPhone';

const TREE = [
  {
    value: '10',
    label: '东岚省',
    children: [{ value: '101', label: '岚城市', children: [{ value: '10101', label: '湖东区' }] }],
  },
];
const AREA = { area_info: '东岚省 岚城市 湖东区', area_arr: ['10', '101', '10101'] };
const stored = { key: 'k', erpHost: 'https://shop.example/', area_info: AREA.area_info, city: JSON.stringify(TREE) };
const offline = new Error('网络连接失败');

/** What the servers answer by now. */
let replies: Record<string, unknown>;
let phone: TestPhone;

beforeEach(() => {
  replies = {
    createPreOrder: { code: 200, datas: '意向单创建成功' },
    batchOrder: { code: 200, datas: '7018' },
    listone: { code: 200, datas: { design_customer_add: '2', customer_edit: '1' } },
    'fnn=list': { code: 200, datas: { list: [] } },
  };
  phone = startPhone({}, stored);
  phone.answer = (wish) => Object.entries(replies).find(([part]) => wish.url.includes(part))?.[1] ?? offline;
});

const sent = (part: string) => phone.requests.filter(({ url }) => url.includes(part));

test('days of a search', () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 8, 9) });
  const form = new SearchForm();
  form.chooseSpan(7);
  expect(form.fields.settimearr).toEqual(['2024-03-01', '2024-03-08']);
  expect(form.minDay).toBe('');
  form.chooseDay(0, '2024-02-01');
  expect([form.fields.settimearr[0], form.minDay]).toEqual(['2024-02-01', '2024-02-01']);
  vi.useRealTimers();

  form.chooseClerk({ clerk_id: 'all', clerk_name: '', clerk_truename: '全部' });
  expect(toOrderSearch(form.fields)).toMatchObject({ add_username: '', address: '', buyer_phone: '' });
  form.reset();
  expect([form.fields.settimearr, form.clerk_truename]).toEqual([['', ''], '']);
});

const clerk = { clerk_id: 'c1', clerk_name: 'clerk', clerk_truename: '陈店员' };
const record = { order_id: '1', add_userid: 'c1', add_username: '陈', project_name: '望湖' } as OrderRecord;

// An empty id hands the order over to the store itself.
test.each([
  ['its clerk', [clerk], record, '陈店员', 'c1'],
  ['the owner', [clerk], { ...record, add_userid: '901', add_username: '林演示' }, '林演示', ''],
  ['its clerk, whom the list doesn’t tell', [], record, '陈', 'c1'],
  ['a clerk who has left', [{ ...clerk, clerk_id: 'c2' }], record, '陈', 'c1'],
  ['nobody', [{ ...clerk, clerk_id: '' }], { ...record, add_userid: '' }, '陈', ''],
])('an order that belongs to %s stays there', (_who, clerks, order, name, id) => {
  useStore().currentStore = { is_clerk: '1', clerk_id: '901' };
  const form = new EditForm(clerks);
  form.fillFromOrder(order);
  expect(form.fields).toMatchObject({ planname: '望湖', user_name: name, clerk_id: id });
  expect(form.errors.checkAll(form.fields)).toBe(true);
  expect(form.errors.checkAll({ ...form.fields, planname: ' ', customertel: '1234' })).toBe(false);
  expect(form.errors.texts).toEqual({ planname: '请输入工程名称', customertel: '手机号不正确' });
});

const buyer = { buyer_name: '周雅琴', buyer_phone: '13000000101', street: '滨湖路10号' };

test('an intention with pictures is one upload, and the next one begins anew', async () => {
  const reload = vi.fn();
  const form = new NewIntention(true, reload);
  await form.open();
  expect([form.fields.area_arr, form.is_add]).toEqual([AREA.area_arr, false]);
  expect(await form.submit()).toBe(false);
  expect(form.errors.texts).toEqual({
    buyer_name: '请填写顾客姓名',
    buyer_phone: '请填写顾客手机',
    street: '请填写工程地址',
  });

  await form.choose({ id: '801', true_name: '周雅琴', mob_phone: '13000000101', project_address: '滨湖路10号' });
  form.images = ['_doc/a.jpg', '_doc/b.jpg'];
  expect(await form.submit()).toBe(true);
  const [upload] = sent('createPreOrder');
  expect(upload).toMatchObject({ files: { file0: '_doc/a.jpg', file1: '_doc/b.jpg' }, timeout: 30_000 });
  expect(fieldsOf(upload!)).toMatchObject({
    ...buyer,
    address: buyer.street,
    buyer_id: '801',
    area_arr: '10,101,10101',
  });
  expect([reload.mock.calls.length, phone.toasts, form.fields.buyer_name]).toEqual([1, ['意向单创建成功'], '']);
});

test('an address that was typed stays with the customer who is chosen, and goes to no other one', async () => {
  const form = new NewIntention(true, () => {});
  await form.open();
  form.fields.street = '松江路8号';
  await form.choose({ id: '801', true_name: '周雅琴', mob_phone: '13000000101', project_address: '滨湖路10号' });
  expect(form.fields).toMatchObject({ ...buyer, street: '松江路8号', ...AREA });
  form.fields.street = '松江路9号';
  await form.choose({ id: '802', true_name: '罗文博' });
  expect(form.fields).toMatchObject({ buyer_name: '罗文博', buyer_phone: '', street: '' });
});

test.each([
  ['a corrected name', { buyer_name: '周雅' }, '801'],
  ['somebody else', { buyer_name: '李先生', buyer_phone: '13000000102' }, ''],
])('an intention for a known customer, then %s', async (_what, typed, buyer_id) => {
  const form = new NewIntention(true, () => {});
  await form.open();
  await form.choose({ id: '801', true_name: '周雅琴', mob_phone: '13000000101', project_address: '滨湖路10号' });
  Object.assign(form.fields, typed);
  expect(await form.submit()).toBe(true);
  expect(fieldsOf(sent('createPreOrder')[0]!)).toMatchObject({ ...buyer, ...typed, buyer_id });
});

test.each([
  ['allows it', { code: 200, datas: { design_customer_add: '1' } }, true],
  ['says nothing of it', { code: 200, datas: [] }, false],
  ['can’t be asked', offline, true],
])('new customers can be typed where the store %s', async (_what, reply, is_add) => {
  replies.listone = reply;
  const form = new NewIntention(true, () => {});
  await form.open();
  expect(form.is_add).toBe(is_add);
});

test('an intention keeps the region whose list came late, and waits for it', async () => {
  phone.storage.setItem('city', '');
  useStore().$reset();
  const form = new NewIntention(false, () => {});
  await form.open();
  Object.assign(form.fields, buyer);
  expect([await form.submit(), sent('createPreOrder').length]).toEqual([false, 0]);
  replies.get_allarea = { code: 200, datas: TREE };
  expect(await form.submit()).toBe(true);
  expect(fieldsOf(sent('createPreOrder')[0]!)).toMatchObject({ area_arr: AREA.area_arr });
});

test('a refused intention can be sent again at once', async () => {
  const form = new NewIntention(false, () => {});
  Object.assign(form.fields, buyer);
  replies.createPreOrder = { code: 400, datas: { error: '图片过大' } };
  expect([await form.submit(), await form.submit()]).toEqual([false, false]);
  expect([sent('createPreOrder').length, phone.toasts]).toEqual([2, ['图片过大', '图片过大']]);
});

const customer = { id: '801', true_name: '周雅琴', mob_phone: '13000000101', ...AREA };

test('several plans for one customer', async () => {
  replies.form_type = { code: 200, datas: [{ 21: '零售' }, { 3: '工程' }] };
  const form = new BatchOrder();
  await form.onLoad();
  expect(form.order_types).toEqual([
    { key: '21', value: '零售' },
    { key: '3', value: '工程' },
  ]);
  form.chooseCustomer({ ...customer, province_id: '10', city_id: '101', area_id: '10101', community_name: '云栖' });
  expect(await form.submit('客厅', ['5001'])).toBe(false);
  expect(form.errors.texts.order_type).toBe('请选择订单类型');
  form.fields.order_type = '21';
  form.fields.project_address = '2栋';
  form.insertArea();
  expect(await form.submit('客厅', ['5001', '5002'])).toBe(true);
  expect(fieldsOf(sent('batchOrder')[0]!)).toMatchObject({
    id: '5001,5002',
    project_name: '客厅',
    buyer_id: '801',
    order_bytype: 1,
    order_type: '21',
    province_id_s: '10',
    area_id_s: '10101',
    area_id: '10101',
    area_arr: AREA.area_arr,
    addr_info: `${AREA.area_info} 云栖 2栋`,
  });
});

const plan = { id: '5001', customername: '周雅琴', customertel: '13000000199', customerID: '801', edit_time: 2 };
const flat = { project_address: '滨湖路10号2栋', area_info: AREA.area_info };

test.each<[string, PlanRecord[], object]>([
  [
    'the customer of the newest plan',
    [
      { ...plan, customertel: '13000000101', edit_time: 1 },
      { ...plan, ...flat },
    ],
    { ...flat, buyer_id: '801' },
  ],
  [
    'nobody for plans of several people',
    [plan, { id: '5002', customername: '罗文博', customertel: '13000000111' }],
    { customername: '', customertel: '' },
  ],
  ['somebody unknown where the plan was renamed', [{ ...plan, customername: '李' }], { buyer_id: '' }],
])('an order begins with %s', async (_which, plans, expected) => {
  replies['fnn=list'] = { code: 200, datas: { list: [customer] } };
  phone.agrees = false;
  const form = new BatchOrder();
  form.open(plans);
  await vi.waitFor(() => expect(form.fields).toMatchObject({ customertel: plan.customertel, ...expected }));
  form.fields.project_address = '滨湖路10号2栋501';
  form.open(plans);
  expect(form.fields.project_address).toBe('滨湖路10号2栋501');
});

test('who types another customer over that of the plans reads whose telephone and address are left', async () => {
  const form = new BatchOrder();
  form.open([{ ...plan, ...flat }]);
  expect(form.notes).toEqual({ tel: '', address: '' });
  form.fields.customername = '赵桂兰';
  expect(form.notes).toEqual({ tel: '“周雅琴”的手机', address: '“周雅琴”的地址' });

  const intention = new NewIntention(true, () => {});
  await intention.open();
  await intention.choose(customer);
  intention.fields.buyer_name = '赵桂兰';
  expect(intention.notes.tel).toBe('“周雅琴”的手机');
});

test('nobody’s order begins with the customer of the last one', async () => {
  const form = new BatchOrder();
  const other = { id: '5002', customername: '罗文博', customertel: '13000000111' };
  form.open([plan]);
  form.chooseCustomer({ id: '811', true_name: '李先生', mob_phone: '13000000103' });
  Object.assign(form.fields, { ...AREA, order_type: '21' });
  expect(await form.submit('客厅', [plan.id])).toBe(true);
  const begin = (...plans: PlanRecord[]): string => {
    form.open(plans);
    return form.fields.customername;
  };
  expect([begin(plan), begin(plan, other), begin(other)]).toEqual([plan.customername, '', other.customername]);
});

test('an order keeps what the plan says of its customer, not what their record says', async () => {
  replies['fnn=list'] = { code: 200, datas: { list: [{ ...customer, project_address: '新桥路9号' }] } };
  const form = new BatchOrder();
  form.open([{ ...plan, ...flat }]);
  await vi.waitFor(() => expect(form.fields.buyer_id).toBe('801'));
  expect(form.fields).toMatchObject({ customertel: plan.customertel, ...flat });
});

test('a customer stays linked until name and phone are another one’s', async () => {
  replies['fnn=list'] = { code: 200, datas: { list: [customer] } };
  replies['fnn=update'] = { code: 200, datas: '更新成功' };
  replies['fnn=create'] = { code: 200, datas: '813' };
  const form = new BatchOrder();
  const type = (fields: object): string => {
    Object.assign(form.fields, fields);
    form.onCustomerInput();
    return form.fields.buyer_id;
  };
  form.chooseCustomer(customer);
  expect(type({ customername: '周' })).toBe('801');
  await form.saveCustomer();
  expect(form.fields.buyer_id).toBe('801');
  expect(type({ customername: '李', customertel: '13000000102' })).toBe('');
  await form.saveCustomer();
  expect([form.fields.buyer_id, phone.toasts]).toEqual(['813', ['保存成功', '保存成功']]);
});

test('a form that was closed on the way leaves the next one as it is', async () => {
  const form = new NewIntention(true, () => {});
  await form.open();
  Object.assign(form.fields, buyer);
  let answer!: (reply: unknown) => void;
  replies.createPreOrder = new Promise((resolve) => (answer = resolve));
  const first = form.submit();
  await form.open();
  Object.assign(form.fields, { ...buyer, buyer_name: '李先生' });
  answer({ code: 200, datas: '意向单创建成功' });
  expect([await first, form.fields.buyer_name]).toEqual([true, '李先生']);
});
