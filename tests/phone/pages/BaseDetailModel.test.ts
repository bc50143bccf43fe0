import { beforeEach, expect, test, vi } from 'vitest';
import { computed } from 'vue';
import { accountOf, LOGIN } from '@phone/comm/account/renewSession';
import { rowsOfEntry } from '@phone/comm/orders/detailInfo';
import { mayGoOn } from '@phone/comm/orders/orderHelper';
import type { OrderGoodsLine } from '@phone/comm/orders/records';
import { sendLeftPhotos } from '@phone/comm/orders/sendPhoto';
import { saveData } from '@phone/comm/tooler';
import type { Confirm } from '@phone/components/frames/confirm';
import { BaseDetailModel } from '@phone/pages/orderDetailKX/BaseDetailModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { BrowserPlanTable } from '@shared/plans/KeptPlanTable';
import { until } from '@tests/fixtures/until';
import { fieldsOf, startPhone } from '../startPhone';

const line = (rec_id: string, is_del = '0') => ({ rec_id, goods_sn: `D1-${rec_id}`, is_del, order_id: '7001' });
const order = {
  order_id: '7001',
  order_sn: 'D1',
  order_state: '2',
  store_id: '125',
  add_userid: 'c1',
  vr_url: '',
  extend_userplan: [{ vr_url: '' }, { vr_url: 'https://view.example/2' }],
  extend_order_common: { street: '滨湖路10号', house_imgarr: ['a.jpg', 'b.jpg'] },
  extend_order_goods: [line('1'), line('2')],
};
const plan = {
  id: '5001',
  planname: '客厅',
  order_remark: '先量尺',
  is_clerk: '1',
  clerk_id: 'c1',
  same_level_projects: [{ id: '5001' }, { id: '5002' }],
};

let phone: TestPhone;
/** By a part of the address. */
let replies: Record<string, unknown>;
const ok = (datas: unknown) => ({ code: 200, datas });

beforeEach(() => {
  phone = startPhone({}, { key: 'k', erpHost: 'https://shop.example/' });
  replies = {
    'orders&fnn=getone': ({ goods_state }: { goods_state?: string }) =>
      ok(goods_state ? { ...order, extend_order_goods: [line('3', '1')] } : order),
    'userplan&fnn=getone': ok(plan),
    'fnn=delete': ok('删除成功'),
    restoreGoods: ok(''),
    goodsremark: ok('好'),
    allcopy: ok('子订单复制成功'),
    imgdelete: ok(''),
    imgup: ok(['a.jpg', 'b.jpg', 'c.jpg']),
  };
  phone.answer = (wish) => {
    const reply = Object.entries(replies).find(([part]) => wish.url.includes(part))?.[1];
    return typeof reply === 'function' ? reply(fieldsOf(wish)) : (reply ?? ok({}));
  };
  useStore().$patch({
    currentUser: { is_clerk: '2', clerk_id: 'c1' },
    currentStore: { is_clerk: '2', clerk_id: 'c1' },
  });
});

const confirm: Confirm = { show: (_text, answer) => void answer?.() };
const sent = (part: string) => phone.requests.filter(({ url }) => url.includes(part)).map((wish) => fieldsOf(wish));

async function open(type: string, id = '7001'): Promise<BaseDetailModel> {
  phone.pages.open('pages/orderDetailKX/baseDetailKX', { id, type });
  const model = new BaseDetailModel(phone.pages.top!);
  await model.onLoad();
  return model;
}
const ids = (model: BaseDetailModel): string => model.info!.entries.map((entry) => model.idOf(entry)).join();

test('a store’s order shows the lines that were taken out after the others', async () => {
  const model = await open('order_center');
  expect([ids(model), model.liveLines.length, model.title, model.disabled]).toEqual([
    '1,2,3',
    2,
    '门店订单详情',
    false,
  ]);
  expect(model.info!.vr_url).toBe('https://view.example/2');
  expect(model.photos.urls[0]).toBe('https://platform.example/data/upload/order/125/a.jpg');
});

test('an intention shows them once a line has changed', async () => {
  const model = await open('want');
  expect(ids(model)).toBe('1,2');
  await model.onDel(line('2') as OrderGoodsLine);
  expect([sent('delete_goods')[0]!.id, ids(model)]).toEqual(['2', '1,2,3']);
});

test.each([
  ['order_center', { order_state: '4' }, true, '先在门店订单列表中反下单'],
  ['order_center', { order_state: '4', add_userid: 'c2' }, true, ''],
  ['order_center', { order_state: '6' }, true, '已驳回'], // the step back would cancel it
  ['order_center', { order_state: '0' }, true, ''],
  ['order_center', { add_userid: 'c2' }, true, ''],
  ['order_factory', { order_state: '4' }, true, ''],
])('%s with %o is locked: %s, with what helps', async (type, change, isLocked, help) => {
  replies['getone'] = ok({ ...order, ...change });
  replies['orders&fnn=getone'] = replies['getone'];
  const { disabled, lockNote } = await open(type);
  expect([disabled, lockNote]).toEqual([isLocked, help && expect.stringContaining(help)]);
});

test('without knowing what to show the page closes', async () => {
  await open('order_center', '');
  expect(phone.pages.top!.route).toBe('pages/home/home');
});

test('the answer to an earlier question is dropped', async () => {
  const model = await open('want');
  const answers: ((reply: unknown) => void)[] = [];
  replies['orders&fnn=getone'] = () => new Promise((resolve) => answers.push(resolve));
  const loads = [model.reload(), model.reload()];
  answers[1]!(ok({ ...order, order_sn: 'new' }));
  await until(() => expect(answers).toHaveLength(3));
  answers[0]!(ok({ ...order, order_sn: 'old' }));
  answers[2]!(ok({ extend_order_goods: [] }));
  await Promise.all(loads);
  expect(model.info!.planname).toBe('new');
});

test('the list below is loaded anew after a deletion, and stays after a refusal', async () => {
  const model = await open('order_center');
  replies['fnn=delete'] = { code: 400, datas: { error: '当前订单状态不能删除' } };
  model.remove(confirm);
  await until(() => expect(phone.toasts).toEqual(['当前订单状态不能删除']));
  expect(phone.pages.opened).toHaveLength(2);
  replies['fnn=delete'] = ok('订单删除成功');
  model.remove(confirm);
  await until(() => expect(phone.pages.top).toMatchObject({ route: 'pages/home/home', options: { refresh: '1' } }));
});

test('whoever has gone back before the answer stays there, and the list is loaded anew', async () => {
  const model = await open('order_center');
  let answer: (reply: unknown) => void;
  replies['fnn=delete'] = () => new Promise((resolve) => (answer = resolve));
  model.remove(confirm);
  await until(() => answer(ok('订单删除成功')));
  const list = phone.pages.opened[0]!;
  phone.pages.back();
  phone.pages.open('pages/customKX/customKX');
  await until(() => expect(list.options).toEqual({ refresh: '1' }));
  expect(phone.pages.top!.route).toBe('pages/customKX/customKX');
});

test('only live lines are copied, and somebody who ticks none is told so', async () => {
  const model = await open('order_center');
  expect([await model.copy(), sent('allcopy'), phone.toasts]).toEqual([false, [], ['请选择要复制的子订单']]);
  model.copied = ['1', '2'];
  replies['orders&fnn=getone'] = ok({ ...order, extend_order_goods: [line('1'), line('2', '1')] });
  await model.reload();
  await model.copy();
  expect(sent('allcopy')).toMatchObject([{ order_id: '7001', rec_id: '1' }]);
});

test.each([
  ['lost', new Error('网络连接失败')],
  ['refused', { code: 400, datas: { error: '订单不存在' } }],
  ['empty', { code: 200 }],
])('a page whose answer is %s offers to ask again', async (what, answer) => {
  const getone = replies['orders&fnn=getone'];
  replies['orders&fnn=getone'] = answer;
  const heard = vi.fn();
  phone.events.on('update', heard);
  const model = await open('order_center');
  expect([model.isFailed, model.info, heard.mock.calls.length]).toEqual([true, null, what === 'refused' ? 1 : 0]);
  replies['orders&fnn=getone'] = getone;
  expect([await model.reload(), model.isFailed, ids(model)]).toEqual([true, false, '1,2,3']);
});

test('an order that somebody else has deleted is shown no more, and the lists hear of it', async () => {
  const model = await open('order_center');
  const heard = vi.fn();
  phone.events.on('update', heard);
  replies['orders&fnn=getone'] = new Error('网络连接失败');
  await model.reload();
  expect([model.info === null, heard.mock.calls.length]).toEqual([false, 0]);
  replies['orders&fnn=getone'] = { code: 400, datas: { error: '订单不存在' } };
  await model.reload();
  expect([model.info === null, heard.mock.calls.length]).toEqual([true, 1]);
});

test('the list below hears of every change: it sends orders on only as it has seen them', async () => {
  const model = await open('order_center');
  const heard = vi.fn();
  phone.events.on('update', heard);
  await model.onDel(line('2') as OrderGoodsLine);
  model.onRestore({ id: '3' }, confirm);
  await until(() => expect(heard).toHaveBeenCalledTimes(2));
  await model.onEdit({ editid: '1' });
  model.copied = ['1'];
  await model.copy();
  expect(heard).toHaveBeenCalledTimes(4);
});

test('photos come and go', async () => {
  const model = await open('order_center');
  const addPhoto = async (): Promise<void> => {
    await phone.files.write('_doc/new.jpg', 'x');
    phone.images = ['_doc/new.jpg'];
    await model.photos.add(model);
  };
  await addPhoto();
  expect([model.photos.names.length, phone.toasts, sent('imgup')[0]]).toEqual([
    3,
    ['上传成功'],
    { orderid: '7001', key: 'k', request_id: expect.any(String) },
  ]);
  model.photos.remove(model.photos.urls[1]!, confirm);
  await until(() => expect(model.photos.names).toEqual(['a.jpg', 'c.jpg']));
  expect(sent('imgdelete')).toMatchObject([{ orderid: '7001', filename: 'b.jpg' }]);
});

test('photos that are taken without a network wait for it, each is sent as the same one, and once', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const { imgup } = replies;
  replies.imgup = new Error('网络连接失败');
  const model = await open('order_center');
  for (const name of ['_doc/hall.jpg', '_doc/wall.jpg']) {
    await phone.files.write(name, 'x');
    phone.images = [name];
    await model.photos.add(model);
  }
  expect(phone.toasts.at(-1)).toBe('上传失败，照片已保存在本机，联网后会自动上传');
  const waiting = computed(() => model.waitingPhotos);
  expect(waiting.value).toBe(2);
  const presses = (): string[] => sent('imgup').map(({ request_id }) => request_id as string);
  const [hall] = presses();
  phone.requests.length = 0;
  replies.imgup = imgup;
  await vi.advanceTimersByTimeAsync(15_000); // also where the browser has never noticed
  vi.useRealTimers();
  expect([presses().length, new Set(presses()).size, presses().includes(hall!)]).toEqual([2, 2, true]);
  expect(waiting.value, 'the page hears of it').toBe(0);
  await sendLeftPhotos();
  expect(presses()).toHaveLength(2);
});

test('a photo that was on its way when the app was ended is sent as the same one', async () => {
  await phone.files.write('_doc/wall.jpg', 'x');
  saveData(`photo 7001 ${accountOf()}`, JSON.stringify({ file: '_doc/wall.jpg', request_id: 'r1' }));
  for (let i = 0; i < 2; i++) {
    const { photos } = await open('order_center');
    expect(photos.names, 'a repeat is answered as the first time').toEqual(order.extend_order_common.house_imgarr);
  }
  expect(sent('imgup')).toEqual([expect.objectContaining({ orderid: '7001', request_id: 'r1' })]);
});

test('photos wait while nobody is signed in, and go then', async () => {
  await phone.files.write('_doc/wall.jpg', 'x');
  saveData(`photo 7001 ${accountOf()}`, JSON.stringify([{ file: '_doc/wall.jpg', request_id: 'r1' }]));
  const { imgup } = replies;
  replies.imgup = { code: 401, datas: { error: '请登录' } };
  saveData('key', '');
  phone.pages.open(LOGIN);
  void sendLeftPhotos(); // the app has started
  await new Promise((done) => setTimeout(done, 20));
  saveData('key', 'k');
  replies.imgup = imgup;
  phone.requests.length = 0;
  void sendLeftPhotos();
  await until(() => expect(sent('imgup')).toMatchObject([{ key: 'k', request_id: 'r1' }]));
});

test('a photo that has waited outlives a refusal: the order’s page sends it again', async () => {
  await phone.files.write('_doc/wall.jpg', 'x');
  saveData(`photo 7001 ${accountOf()}`, JSON.stringify([{ file: '_doc/wall.jpg', request_id: 'r1' }]));
  const { imgup } = replies;
  replies.imgup = { code: 400, datas: { error: '没有权限修改他人的订单' } };
  for (let i = 0; i < 2; i++) await sendLeftPhotos();
  await until(() => expect(phone.questions).toHaveLength(1));
  expect(phone.questions[0]!.content).toBe('订单D1的照片没有上传：没有权限修改他人的订单');
  const model = await open('order_center');
  expect([model.waitingPhotos, await phone.files.exists('_doc/wall.jpg'), phone.questions.length]).toEqual([
    1,
    true,
    1,
  ]);
  replies.imgup = imgup;
  await model.sendLeft();
  expect(model.waitingPhotos).toBe(0);
  expect(sent('imgup').map(({ request_id }) => request_id)).toEqual(['r1', 'r1', 'r1']);
});

test('who has taken a photo for an order that was deleted meanwhile reads which one, and is promised nothing', async () => {
  replies.imgup = new Error('网络连接失败');
  const model = await open('order_center');
  await phone.files.write('_doc/wall.jpg', 'x');
  phone.images = ['_doc/wall.jpg'];
  await model.photos.add(model);
  replies.imgup = replies['orders&fnn=getone'] = { code: 400, datas: { error: '订单不存在' } };
  await sendLeftPhotos();
  await until(() => expect(phone.questions).toHaveLength(1));
  expect(phone.questions[0]!.content).toBe('订单D1的照片没有上传：订单不存在');
});

test('plans: the group is there, and what is gone can’t be ordered', async () => {
  const model = await open('plan', '5001');
  expect([ids(model), model.disabled, model.startBatch()]).toEqual(['5001,5002', false, false]);
  model.selected = ['5001', '5002'];
  // Some servers go on listing it.
  const group = [
    { id: '5001', rec_id: '29' },
    { id: '5002', plan_num: 4, is_del: '1' },
  ];
  replies['userplan&fnn=getone'] = ok({ ...plan, same_level_projects: group });
  await model.onDel({ id: '5002' });
  expect([ids(model), model.selected, model.startBatch()]).toEqual(['5001,5002', ['5001'], true]);
  expect(model.info!.figures).toBe('0樘/0平方');
  replies['userplan&fnn=getone'] = ok({ ...plan, same_level_projects: [{ ...group[0], check_type: 2 }] });
  await model.reload();
  expect(model.startBatch()).toBe(false);
  replies['userplan&fnn=getone'] = ok({ ...plan, same_level_projects: undefined });
  await model.reload();
  expect(ids(model)).toBe('5001');
  expect(model.batch.fields.order_remark).toBe('先量尺');
  await model.onDel({ id: '5001' });
  expect(phone.pages.top).toMatchObject({ route: 'pages/home/home', options: { refresh: '1' } });
});

test('who orders a window once more for the same customer is asked, with the form filled in', async () => {
  const person = { customername: '周雅琴', customertel: '13000000101' };
  const group = [
    { id: '5001', planname: '客厅', order_sn: 'D1', copies_sn: ['D2'], ...person },
    { id: '5002', planname: '主卧', ...person },
  ];
  replies['userplan&fnn=getone'] = ok({ ...plan, same_level_projects: group });
  const model = await open('plan', '5001');
  expect(rowsOfEntry(group[0]!, 'plan')).toContainEqual(['所属订单', 'D1、D2']);
  phone.agrees = false;
  model.selected = ['5001', '5002'];
  expect([model.startBatch(), await model.orderPlans()]).toEqual([true, false]);
  const question = '客厅 已在订单 D1、D2 中，是否再次下单？';
  expect(phone.questions.map(({ content }) => content)).toEqual([question]);
  Object.assign(model.batch.fields, { customername: '唐宁', customertel: '13000000177' }); // the neighbour
  await model.orderPlans();
  expect(phone.questions).toHaveLength(1);
});

test('who orders plans that a colleague has changed or deleted meanwhile looks at them first', async () => {
  const model = await open('plan', '5001');
  model.selected = ['5001', '5002'];
  const submit = vi.spyOn(model.batch, 'submit').mockResolvedValue(false);
  const sized = { id: '5001', planname: '客厅', plan_l: 1941, plan_h: 1500, plan_num: 1, price: 900 };
  for (const same_level_projects of [[sized, { id: '5002' }], [sized]]) {
    replies['userplan&fnn=getone'] = ok({ ...plan, same_level_projects });
    await model.orderPlans();
    expect([phone.toasts.at(-1), submit.mock.calls.length]).toEqual(['方案已被修改，请核对后再次下单', 0]);
    await model.orderPlans(); // they know by now
    expect(submit).toHaveBeenCalledOnce();
    submit.mockClear();
  }
  replies['userplan&fnn=getone'] = { code: 400, datas: { error: '方案不存在' } };
  expect([await model.orderPlans(), phone.toasts.at(-1)]).toEqual([false, '方案不存在']);
});

test('who orders a plan that waits on this device to be uploaded reads that first', async () => {
  const waiting = { id: 'a', owner: accountOf(), time: 0, isWanted: true, file: { record: { id: '5001' } } };
  const kept = vi.spyOn(BrowserPlanTable.prototype, 'all').mockResolvedValue([waiting]);
  const model = await open('plan', '5001');
  phone.agrees = false;
  model.selected = ['5001'];
  expect([await model.orderPlans(), phone.questions.map(({ content }) => content)]).toEqual([
    false,
    [expect.stringContaining('在本地有未上传的修改')],
  ]);
  kept.mockRestore();
});

test.each([
  ['of it', { id: '5001', order_id: '7001', rec_id: '29' }, '子订单 D-01'],
  ['drawn for it since', { order_id: '7001' }, '新子订单“书房”'],
  ['of another order', { order_id: '7002' }, null],
])(
  'an order goes on without a window %s that waits on this device only when that is meant',
  async (_, record, named) => {
    const waiting = { id: 'a', owner: accountOf(), time: 0, isWanted: false, file: { label: '书房', record } };
    const kept = vi.spyOn(BrowserPlanTable.prototype, 'all').mockResolvedValue([waiting]);
    phone.agrees = false;
    const lines = [{ goods_sn: 'D-01', plan_id: '5001' }] as OrderGoodsLine[];
    expect(await mayGoOn({ order_id: '7001', extend_order_goods: lines })).toBe(!named);
    expect(phone.questions.map(({ content }) => content.split(' 在本地')[0])).toEqual(named ? [named] : []);
    kept.mockRestore();
  },
);

test('what the editor has changed is there on the way back', async () => {
  vi.useFakeTimers();
  const model = await open('want');
  model.design();
  vi.runAllTimers();
  vi.useRealTimers();
  expect(['orderid', 'plan_id'].map((key) => phone.storage.getItem(key))).toEqual(['7001', '']);
  replies['orders&fnn=getone'] = new Error('no network');
  model.onShow();
  await until(() => expect(model.isFailed).toBe(true)); // what is shown may be out of date
  delete replies['orders&fnn=getone'];
  model.onShow();
  model.onShow();
  expect(sent('orders&fnn=getone')).toHaveLength(3);

  // The app was started anew while the editor was open.
  phone.pages.open('pages/index/index');
  const below = new BaseDetailModel(phone.pages.opened.at(-2)!);
  phone.pages.back();
  below.onShow();
  expect(sent('orders&fnn=getone')).toHaveLength(4);
});
