import { enableAutoUnmount, flushPromises, type VueWrapper } from '@vue/test-utils';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type Component, h } from 'vue';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { changeOrder } from '@phone/comm/orders/orderChanges';
import EditFormKX from '@phone/components/customers/EditFormKX.vue';
import MainEdit from '@phone/components/orderDetail/MainEdit.vue';
import MainView from '@phone/components/orderDetail/MainView.vue';
import PreEdit from '@phone/components/orderDetail/PreEdit.vue';
import SubEdit from '@phone/components/orderDetail/SubEdit.vue';
import SubView from '@phone/components/orderDetail/SubView.vue';
import BasePage from '@phone/components/frames/BasePage.vue';
import BaseItemKX from '@phone/components/orders/BaseItemKX.vue';
import ItemKX from '@phone/components/orders/ItemKX.vue';
import { askCustomers } from '@phone/comm/customers';
import { isSuccess } from '@phone/comm/requests/plusHttp';
import { CustomersModel } from '@phone/pages/customKX/CustomersModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { fieldsOf, startPhone } from '../startPhone';
import { mountPage, press, type } from './mountPage';

enableAutoUnmount(afterEach);

/** As the server has them now, and as a list has shown them an hour ago. */
const line = { rec_id: '16', order_id: '7001', user_color: '砂金', remark: '', extends: { planname: '客厅' } };
const order = {
  order_id: '7001',
  order_sn: 'D1',
  order_state: '1',
  project_name: '梧桐里',
  buyer_name: '唐宁',
  buyer_phone: '13900001111',
  extend_order_common: {
    province_id: '1',
    area: '东岚省',
    project_address: '65号',
    street: '65号',
    order_message: '急',
  },
  extend_order_goods: [line],
};
const oldLine = { ...line, user_color: '' };
const oldOrder = {
  ...order,
  buyer_phone: '13000000108',
  extend_order_common: { province_id: '2', area: '西岭省', project_address: '56号', street: '56号' },
  extend_order_goods: [oldLine],
};
const plan = {
  id: '5001',
  file_name: '梧桐里',
  customername: '唐宁',
  customertel: '13900001111',
  project_address: '65号',
  order_remark: '急',
};
const customer = {
  id: '801',
  client_sn: 'C0801',
  true_name: '唐宁',
  mob_phone: '13900001111',
  project_address: '65号',
  client_remark: '急',
  area_info: '东岚省',
};

let phone: TestPhone;
beforeEach(() => {
  const ok = (datas: unknown) => ({ code: 200, datas });
  const list = ({ buyer_sn }: { buyer_sn?: string }) => ok({ list: buyer_sn === 'C0801' ? [customer] : [] });
  phone = startPhone(
    {
      'app=userplan&fnn=getone': ok(plan),
      'app=orders&fnn=getone': ok(order),
      'app=client&fnn=list': list,
      'fnn=up': ok('好'),
      'fnn=goodsremark': ok('好'),
    },
    { key: 'k', city: JSON.stringify(['东岚省', '西岭省'].map((label, i) => ({ value: String(i + 1), label }))) },
  );
  useStore().$patch({ currentUser: { is_clerk: '1' }, currentStore: { is_clerk: '1' } });
});

const sent = () => phone.requests.filter(({ url }) => /fnn=(up|goodsremark)/.test(url)).map((wish) => fieldsOf(wish));

type Vm = VueWrapper<any>['vm'];
const edit = (): Promise<void> => press('编辑');
const submit = (vm: Vm): Promise<unknown> => vm.submitForm();
const confirm = (): Promise<void> => press('确定');
const remarked = { user_color: '砂金', planname: '客厅' };

test.each<[string, Component, object, (vm: Vm) => unknown, string, (vm: Vm) => unknown, object]>([
  [
    'an intention’s card',
    BaseItemKX,
    { type: 'want', item: oldOrder },
    edit,
    '订单备注',
    confirm,
    { order_id: '7001', buyer_phone: '13900001111', address: '65号', order_message: '量尺' },
  ],
  [
    'a plan’s card',
    BaseItemKX,
    { type: 'plan', item: { ...plan, customertel: '13000000108', project_address: '56号', order_remark: '' } },
    edit,
    '订单备注',
    confirm,
    { id: '5001', planname: '梧桐里', customertel: '13900001111', project_address: '65号', order_remark: '量尺' },
  ],
  [
    'a customer',
    EditFormKX,
    { onOk: async (wish: object) => isSuccess((await askCustomers('update', { ...wish }))!.data) },
    (vm) => vm.onShow({ ...customer, mob_phone: '13000000108', area_info: '西岭省', province_id: '2' }),
    '备注信息',
    confirm,
    { id: '801', buyer_phone: '13900001111', area_info: '东岚省', province_id: '1', client_remark: '量尺' },
  ],
  [
    'an order’s page',
    MainEdit,
    { order: oldOrder },
    () => {},
    '备注',
    submit,
    { editid: '7001', buyer_phone: '13900001111', addr_info: '65号', province_id: '1', order_remark: '量尺' },
  ],
  [
    'an intention’s page',
    PreEdit,
    { order: oldOrder },
    () => {},
    '意向单备注',
    submit,
    { order_id: '7001', buyer_phone: '13900001111', street: '65号', area_arr: ['1', '', ''], order_message: '量尺' },
  ],
  [
    'a line',
    SubEdit,
    { line: oldLine, order: oldOrder },
    () => {},
    '子订单备注',
    submit,
    { ...remarked, editid: '16', remark: '量尺' },
  ],
  [
    'a line on an upright screen',
    ItemKX,
    {
      type: 'order_center',
      item: { ...oldLine, extends: { ...line.extends, order_state: '2' } },
      onEdit: (fields: object) => changeOrder('goodsremark', { ...fields }, { order: '7001' }),
    },
    edit,
    '安装位置',
    confirm,
    { ...remarked, install: '量尺' },
  ],
])('the form of %s undoes no change that somebody else has made', async (...row) => {
  const [, component, props, open, label, send, wish] = row;
  const { vm } = await mountPage(component, props);
  await open(vm);
  await flushPromises();
  await type(label, '量尺');

  await send(vm);
  await flushPromises();
  expect(sent()).toEqual([expect.objectContaining(wish)]);
});

test.each([
  ['an upright form', BaseItemKX, { type: 'want', item: oldOrder }, edit],
  [
    'a customer’s form',
    EditFormKX,
    { onOk: async () => true },
    (vm: Vm) => vm.onShow({ ...customer, mob_phone: '', client_remark: '' }),
  ],
  ['a form on a screen on its side', MainEdit, { order: oldOrder }, () => {}],
])('%s shows what others have written since the list came', async (_form, component, props, open) => {
  const { vm } = await mountPage(component, props);
  await open(vm);
  await flushPromises();
  const texts = [...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value);
  expect(texts).toEqual(expect.arrayContaining(['13900001111', '急']));
});

const OrderPage = (props: object) => h(BasePage, () => h(MainView, props as any));
const detailOf = (orderDetailInfo: typeof order) => ({
  model: { orderDetailInfo, canEdit: true, mayChange: true, onUpdate() {} },
});
/** Whether a form says that it has come back filled in. */
const restored = (): boolean => document.body.textContent.includes('已恢复');
test.each<[string, Component, (item: typeof order) => object, string, string[]]>([
  ['an upright form', BaseItemKX, (item) => ({ type: 'want', item }), '订单备注', ['13900001111', '65号', '量尺']],
  ['an intention’s page', OrderPage, detailOf, '意向单备注', ['13900001111', '65号', '量尺']],
  [
    'an order’s page',
    OrderPage,
    (item) => detailOf({ ...item, order_state: '10' }),
    '备注',
    ['13900001111', '65号', '量尺'],
  ],
  [
    'a line’s page',
    SubView,
    ({ order_id, extend_order_goods: [goods] }) => ({
      goodsData: { ...goods, rec_id: `${order_id}1` },
      orderData: order,
      canEdit: true,
      isLocked: false,
      canRemove: false,
    }),
    '子订单备注',
    ['砂金', '量尺'],
  ],
])(
  'what the app’s end leaves of %s is there again, without what others may have changed since',
  async (_form, component, propsOf, label, expected) => {
    const open = async (item: object) => {
      const card = await mountPage(component, propsOf({ ...order, ...item }));
      await edit();
      await flushPromises();
      return card;
    };
    const card = await open(oldOrder);
    await type(label, '量尺');
    card.unmount();
    (await open({ order_id: '7002' })).unmount();
    expect(restored()).toBe(false);
    document.body.replaceChildren();
    await open(order);
    expect(restored()).toBe(true);
    const texts = [...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value);
    expect(texts).toEqual(expect.arrayContaining(expected));
  },
);

test('a form that closes over a refusal has what was typed at its next opening', async () => {
  const page = await mountPage(OrderPage, detailOf(order));
  await edit();
  await flushPromises();
  await type('意向单备注', '量尺');
  const { answer } = phone;
  phone.answer = (wish) => (wish.url.includes('updatePreOrder') ? { code: 400, datas: { error: 'x' } } : answer(wish));
  await press('确 定');
  expect(phone.toasts).toEqual(['订单信息修改失败']);
  page.unmount();
  await mountPage(OrderPage, detailOf(order));
  await edit();
  await flushPromises();
  const texts = [...document.querySelectorAll<HTMLInputElement>('input, textarea')].map(({ value }) => value);
  expect([restored(), texts]).toEqual([true, expect.arrayContaining(['量尺'])]);
});

test('what has arrived of a form, though the app was ended over it, is no draft any more', async () => {
  const page = await mountPage(OrderPage, detailOf(order));
  await edit();
  await flushPromises();
  await type('意向单备注', '量尺');
  page.unmount();
  const { answer } = phone;
  const now = { ...order, extend_order_common: { ...order.extend_order_common, order_message: '量尺' } };
  phone.answer = (wish) => (wish.url.includes('fnn=getone') ? { code: 200, datas: now } : answer(wish));
  await mountPage(OrderPage, detailOf(now));
  await edit();
  await flushPromises();
  expect(restored()).toBe(false);
});

test('the form of a customer that got no answer is there as it was sent, until it is cleared for another one', async () => {
  const { vm } = await mountPage(EditFormKX, { onOk: (wish: object) => new CustomersModel().save({ ...wish }) });
  const add = async (name: string): Promise<void> => {
    for (const [label, text] of Object.entries({ 顾客姓名: name, 顾客手机: '13900001111', 工程地址: '65号' }))
      await type(label, text);
    await press('确定');
  };
  phone.storage.setItem('area_info', '东岚省');
  const open = async (): Promise<void> => {
    vm.onShow();
    await flushPromises();
  };
  await open();
  await add('王先生');
  await press('取消');
  await open();
  await press('确定');
  await press('取消');
  await open();
  await press('清除');
  await add('王太太');
  const calls = phone.requests.filter(({ url }) => /fnn=(create|update)/.test(url)).map((wish) => fieldsOf(wish));
  expect(calls.map(({ true_name }) => true_name)).toEqual(['王先生', '王先生', '王太太']);
  const [first, again, other] = calls.map(({ request_id }) => request_id);
  expect([again === first, other === first]).toEqual([true, false]);
});

test('who submits an intention reads first that one of its windows breaks a limit', async () => {
  const goods = { ...line, goods_sn: 'D1-01', check_type: ValidateStateConsts.LIMIT_FAILED };
  await mountPage(BaseItemKX, { type: 'want', item: { ...order, changed_time: 7, extend_order_goods: [goods] } });
  await press('提交');
  const warning = '子订单 D1-01 限制未通过，可能无法制作！';
  expect(phone.questions.map(({ content }) => content)).toEqual([`${warning}确认更新 D1 为已提交状态?\n顾客：唐宁`]);
  expect(sent()).toMatchObject([{ editid: '7001', staten: 2, base_time: 7 }]);
});
