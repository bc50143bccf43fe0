import { readFileSync } from 'node:fs';
import { BatchOrder } from '@phone/comm/orders/BatchOrder';
import { describePlan } from '@phone/comm/orders/cardInfo';
import { NewIntention } from '@phone/comm/orders/NewIntention';
import { SideIntention } from '@phone/comm/orders/SideIntention';
import { askPlans, changePlan, refusesDeletion } from '@phone/comm/plans';
import type { FormPress } from '@phone/comm/requests/press';
import { CustomersModel } from '@phone/pages/customKX/CustomersModel';
import { BaseDetailModel } from '@phone/pages/orderDetailKX/BaseDetailModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type RunningBackend } from '../../../../backend/server';
import { base64, Client, planFields, startForTest } from '../../../backend/client';
import { connectPhone, control } from '../../connectPhone';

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

test.each(['drop', 'code500'])(
  'what a form adds is there once, although its first answer was lost: %s',
  async (how) => {
    const buyer = { buyer_name: '周雅琴', buyer_phone: '13000000101', street: '滨湖路10号' };
    const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
    await phone.files.write('_doc/1.jpg', new Blob([readFileSync('backend/demo/pictures/day.jpg')]));
    const intention = Object.assign(new NewIntention(false, () => {}), { images: ['_doc/1.jpg'] });
    Object.assign(intention.fields, { ...AREA, ...buyer });
    const side = new SideIntention();
    Object.assign(side.fields, { ...buyer, address: '滨湖路12号' });
    const batch = new BatchOrder();
    Object.assign(batch.fields, { ...AREA, customername: '周雅琴', customertel: '13000000101', order_type: '21' });
    const customer = { true_name: '周雅琴', mob_phone: '13811112222', client_sn: '' };
    const known = async (): Promise<any[]> =>
      (await owner.call('platform client/list', { keyword: '13811112222' })).datas.list;
    const lines = async (): Promise<any[]> => (await orders())[0].extend_order_goods;

    for (const [call, submit, records] of [
      ['orders/createPreOrder', (press) => intention.submit(press), orders],
      ['orders/createPreOrder', (press) => side.submit([], press), orders],
      ['orders/batchOrder', (press) => batch.submit('客厅', [planid], press), orders],
      ['client/create', (press) => new CustomersModel().save({ ...customer, ...press }), known],
      ['orders/allcopy', async (press) => copyLines((await orders())[0], press), lines],
    ] satisfies [string, (press: FormPress) => Promise<unknown>, () => Promise<any[]>][]) {
      const { length } = await records();
      const request_id = `press ${call} ${length}`;
      await loseAnswer(call, how);
      expect([await submit({ request_id }), (await records()).length]).toEqual(['no answer', length + 1]);
      expect([await submit({ request_id, isRepeat: true }), (await records()).length]).toEqual([true, length + 1]);
      expect(phone.toasts.at(-1)).toMatch(/成功/);
    }
    expect(phone.questions).toEqual([]);
  },
);

/** On the order's upright page. */
async function copyLines(order: { order_id: string; extend_order_goods: { rec_id: string }[] }, press: FormPress) {
  phone.pages.open('pages/orderDetailKX/baseDetailKX', { id: order.order_id, type: 'order_center' });
  const model = new BaseDetailModel(phone.pages.top!);
  await model.reload();
  model.copied = [order.extend_order_goods[0]!.rec_id];
  return model.copy(press);
}

test('a plan that is ordered for somebody else as well stays that of its customer, with all that was noted', async () => {
  const answers = [
    { editType: '2', label: '备注', value: '左边有管道' },
    { editType: '2', label: '高度', value: '900' },
  ];
  const fields = planFields('客厅', { count: 2, orderJSON: base64(JSON.stringify(answers)), install: '书房' });
  const { planid: id } = (await owner.call('platform userplan/create', fields)).datas;
  const form = new BatchOrder();
  form.open([{ id, customername: '周雅琴', customertel: '13000000101' }]);
  const linePlans: string[] = [];
  for (const buyer of [
    { customername: '李先生', customertel: '13000000103' },
    { customername: '周雅琴', customertel: '13000000102', project_address: '滨湖路10号7栋902' }, // corrected, and completed
  ]) {
    Object.assign(form.fields, { ...AREA, ...buyer, order_type: '21' });
    expect(await form.submit('客厅', [id])).toBe(true);
    linePlans.unshift((await orders())[0].extend_order_goods[0].plan_id);
  }
  expect(linePlans).toEqual([id, expect.not.stringMatching(`^${id}$`)]);
  expect(phone.questions).toEqual([]);
  const copy = (await owner.call('platform userplan/getone', { id: linePlans[1]! })).datas;
  expect(copy).toMatchObject({ holeList: [], install: '', plan_num: 2, jsondata: { install: '' } });
  expect(await (await fetch(copy.order_file)).json()).toMatchObject([{ value: '' }, { value: '900' }]);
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
