import { enableAutoUnmount, flushPromises, type VueWrapper } from '@vue/test-utils';
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import type { Component } from 'vue';
import { BatchOrder } from '@phone/comm/orders/BatchOrder';
import { changeOrder } from '@phone/comm/orders/orderChanges';
import { saveData } from '@phone/comm/tooler';
import EditFormKX from '@phone/components/customers/EditFormKX.vue';
import MainEdit from '@phone/components/orderDetail/MainEdit.vue';
import PreEdit from '@phone/components/orderDetail/PreEdit.vue';
import SubEdit from '@phone/components/orderDetail/SubEdit.vue';
import BaseItemKX from '@phone/components/orders/BaseItemKX.vue';
import ItemKX from '@phone/components/orders/ItemKX.vue';
import { CustomersModel } from '@phone/pages/customKX/CustomersModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import type { RunningBackend } from '../../../backend/server';
import { Client, type Fields, planFields, startForTest } from '../../backend/client';
import { connectPhone, control } from '../connectPhone';
import { mountPage, press, type } from './mountPage';
import { until } from '@tests/fixtures/until';

enableAutoUnmount(afterEach);

let backend: RunningBackend;
let phone: TestPhone;
let other: Client;
/** What both of them have before them. */
let order: any;
let plan: any;
let customer: any;

const ask = async (call: string, fields: Fields = {}): Promise<any> => {
  const { code, datas } = await other.call(`platform ${call}`, fields);
  expect(code, JSON.stringify(datas)).toBe(200);
  return datas;
};
const readOrder = (): Promise<any> => ask('orders/getone', { id: order.order_id });
const readCustomer = async (): Promise<any> => (await ask('client/list', { keyword: '13000000999' })).list[0];

beforeAll(async () => {
  (window as any).happyDOM.settings.fetch.disableSameOriginPolicy = true;
  backend = await startForTest();
});
afterAll(() => backend.close());
beforeEach(async () => {
  await control(backend, 'reset', {});
  phone = await connectPhone(backend, 'demo');
  useStore().$patch({ currentUser: { is_clerk: '1' }, currentStore: { is_clerk: '1' } });
  other = await new Client(backend.url).signIn('clerk');
  const region = { province_id: '10', city_id: '101', area_id: '10101' };
  await ask('client/create', {
    true_name: '周雅琴',
    buyer_phone: '13000000999',
    project_address: '滨湖路10号',
    ...region,
  });
  customer = await readCustomer();
  const { planid } = await ask('userplan/create', planFields('客厅'));
  const buyer = { buyer_name: '周雅琴', buyer_phone: '13000000101', project_name: '梧桐里', addr_info: '滨湖路10号' };
  const { orderid } = await ask('orders/addo', { planid, saveAs: 1, num: 1, ...buyer, ...region });
  order = { order_id: orderid };
  order = await readOrder();
  plan = await ask('userplan/getone', { id: planid });
});

/** Somebody else's save arrives first, since the phone's is slow. */
function overtake(call: string, ...saves: (() => Promise<unknown>)[]): void {
  const { answer } = phone;
  phone.answer = async (wish) => {
    if (wish.url.includes(`fnn=${call}`)) await saves.shift()?.();
    return answer(wish);
  };
}

/** The next such call is done, and its answer gets lost. */
function loseAnswer(call: string): void {
  const { answer } = phone;
  phone.answer = async (wish) => {
    const reply = await answer(wish);
    if (!wish.url.includes(`fnn=${call}`)) return reply;
    phone.answer = answer;
    return new Error('网络连接失败');
  };
}

type Vm = VueWrapper<any>['vm'];
const edit = (): Promise<void> => press('编辑');
const confirm = (): Promise<void> => press('确定');
const submit = (vm: Vm): unknown => vm.submitForm();

interface Form {
  readonly open?: (vm: Vm) => unknown;
  readonly label: string;
  readonly send: (vm: Vm) => unknown;
  readonly call: string;
}
/** What is changed, and how its record names both changes. */
interface Change {
  readonly save: () => Promise<unknown>;
  readonly read: () => Promise<any>;
  readonly result: object;
}
const ofOrder: Change = {
  save: () => ask('orders/updatePreOrder', { order_id: order.order_id, buyer_phone: '13000000777' }),
  read: readOrder,
  result: { buyer_phone: '13000000777', extend_order_common: { order_message: '量尺' } },
};
const ofLine = (result: object): Change => ({
  save: () => ask('orders/goodsremark', { editid: order.extend_order_goods[0].rec_id, user_color: '奶白' }),
  read: async () => (await readOrder()).extend_order_goods[0],
  result: { user_color: '奶白', ...result },
});

test.each<[string, () => [Component, object], Form, Change]>([
  [
    'an order’s card',
    () => [BaseItemKX, { type: 'want', item: order }],
    { open: edit, label: '订单备注', send: confirm, call: 'updatePreOrder' },
    ofOrder,
  ],
  [
    'an intention’s page',
    () => [PreEdit, { order }],
    { label: '意向单备注', send: submit, call: 'updatePreOrder' },
    ofOrder,
  ],
  ['an order’s page', () => [MainEdit, { order }], { label: '备注', send: submit, call: 'update' }, ofOrder],
  [
    'a line’s page',
    () => [SubEdit, { order, line: order.extend_order_goods[0] }],
    { label: '子订单备注', send: submit, call: 'goodsremark' },
    ofLine({ remark: '量尺' }),
  ],
  [
    'a line on an upright screen',
    () => [
      ItemKX,
      {
        type: 'order_center',
        item: order.extend_order_goods[0],
        onEdit: (fields: object) => changeOrder('goodsremark', { ...fields }, { order: order.order_id }),
      },
    ],
    { open: edit, label: '安装位置', send: confirm, call: 'goodsremark' },
    ofLine({ extends: { install: '量尺' } }),
  ],
  [
    'a plan’s card',
    () => [BaseItemKX, { type: 'plan', item: plan }],
    { open: edit, label: '订单备注', send: confirm, call: 'updatePlans' },
    {
      save: () => ask('userplan/updatePlans', { id: plan.id, customertel: '13000000777' }),
      read: () => ask('userplan/getone', { id: plan.id }),
      result: { customertel: '13000000777', order_remark: '量尺' },
    },
  ],
  [
    'an ordered plan’s card',
    () => [BaseItemKX, { type: 'plan', item: { ...plan, id: order.extend_order_goods[0].plan_id } }],
    { open: edit, label: '工程地址', send: confirm, call: 'updatePlans' },
    { ...ofOrder, result: { buyer_phone: '13000000777', extend_order_common: { street: '量尺' } } },
  ],
  [
    'a customer',
    () => [EditFormKX, { onOk: (wish: object) => new CustomersModel().save({ ...wish }) }],
    { open: (vm) => vm.onShow(customer), label: '备注信息', send: confirm, call: 'update' },
    {
      save: () => ask('client/update', { id: customer.id, room_number: '502' }),
      read: readCustomer,
      result: { room_number: '502', client_remark: '量尺' },
    },
  ],
])('the form of %s undoes nothing that is written while it is on its way', async (_form, component, form, change) => {
  const { vm } = await mountPage(...component());
  await form.open?.(vm);
  await flushPromises();
  await type(form.label, '量尺');
  overtake(form.call, change.save);
  await form.send(vm);
  await until(() => expect(phone.toasts).toEqual([expect.stringMatching(/^陈店员 已修改并保存了.*请核对后重试$/)]));
  await vi.waitFor(async () => {
    await form.send(vm); // a second press too early does nothing
    expect(phone.toasts.at(-1)).toMatch(/成功/);
  });
  expect(await change.read()).toMatchObject(change.result);
});

test('an own save whose answer got lost is nobody else’s change', async () => {
  await mountPage(BaseItemKX, { type: 'want', item: order });
  await edit();
  await type('订单备注', '量尺');
  loseAnswer('updatePreOrder');
  await confirm();
  await until(() => expect(phone.toasts).toEqual(['网络连接失败']));
  await type('订单备注', '先量尺');
  await vi.waitFor(async () => {
    await confirm(); // a second press too early does nothing
    expect(phone.toasts.at(-1)).toBe('订单更新成功');
  });
  expect((await readOrder()).extend_order_common.order_message).toBe('先量尺');
  expect(phone.questions).toEqual([]);
});

test('who corrects a plan’s customer reads which order stays as it is', async () => {
  const buyer = { buyer_name: plan.customername, buyer_phone: plan.customertel };
  await ask('orders/addo', { planid: plan.id, saveAs: 1, num: 1, ...buyer });
  await mountPage(BaseItemKX, { type: 'plan', item: plan });
  await edit();
  await type('顾客电话', '13000000555');
  await confirm();
  await until(() => expect(phone.toasts).toEqual([expect.stringMatching(/^方案更新成功，订单 \S+ 的顾客信息未修改/)]));
});

test('who stores a customer from an order’s form sees first what others have written since they were chosen', async () => {
  const form = new BatchOrder();
  form.chooseCustomer(customer);
  form.fields.project_address = '滨湖路12号';
  await ask('client/update', { id: customer.id, buyer_phone: '13000000998' });
  await form.saveCustomer();
  expect(phone.toasts).toEqual([expect.stringContaining('陈店员 已修改并保存了该顾客')]);
  expect(form.fields).toMatchObject({ customertel: '13000000998', project_address: '滨湖路12号' });
  await form.saveCustomer();
  const now = { project_address: '滨湖路12号', mob_phone: '13000000998' };
  expect((await ask('client/list', { keyword: '周雅琴', pageSize: 1 })).list[0]).toMatchObject(now);
  expect([phone.toasts.at(-1), phone.questions]).toEqual(['保存成功', []]);
});

test('a new customer whose answer got lost is one, and stays as it was sent until the server has answered', async () => {
  saveData('area_info', '东岚省 岚城市 湖东区');
  const { vm } = await mountPage(EditFormKX, { onOk: (wish: object) => new CustomersModel().save({ ...wish }) });
  await vm.onShow();
  await flushPromises();
  await type('顾客姓名', '林晓');
  await type('顾客手机', '13000000555');
  await type('工程地址', '滨湖路10号');
  loseAnswer('create');
  await confirm();
  await until(() => expect(document.body.textContent).toContain('没有收到服务器的回复'));
  expect(document.querySelector('.body')!.hasAttribute('inert')).toBe(true);
  await vi.waitFor(async () => {
    await confirm(); // a second press too early does nothing
    expect(phone.toasts.at(-1)).toBe('新增成功');
  });
  const owner = await new Client(backend.url).signIn('demo');
  expect((await owner.call('platform client/list', { keyword: '林晓' })).datas.list).toHaveLength(1);
});
