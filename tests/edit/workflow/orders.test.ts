import { beforeEach, expect, test, vi } from 'vitest';
import { CustomerData } from '@edit/catalog/business/CustomerData';
import { OrderData } from '@edit/catalog/business/OrderData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { ProjectClearCommand } from '@edit/edits/plan/ProjectClearCommand';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import type { JsonMap } from '@edit/framework/records/VO';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { CustomerSaveCommand } from '@edit/workflow/orders/CustomerSaveCommand';
import { OrderAddCommand } from '@edit/workflow/orders/OrderAddCommand';
import { OrderBindCommand } from '@edit/workflow/orders/OrderBindCommand';
import { keepPeople } from '@edit/workflow/people';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues } from '@tests/fixtures/edits';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { storePlan, storeWindow } from './planStore';

const server = EditorServer.forTests();
const PHOTO =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';
const DETAILS = { num: 3, projectName: '三樘', orderTypeID: '21', pro_type: '20', remark: '加急' };
let session: Session;

beforeEach(async () => {
  session = await server.start({ plan_id: (await storeWindow(server)).id });
  const { customer, dealer } = session.config;
  Object.assign(customer.data!, { label: '林晓', tel: '13000000155', provinceID: '1', cityID: '11', areaID: '111' });
  Object.assign(dealer.data!, { storeID: '125', storeName: '栎岸演示门店' });
});

const settled = (): Promise<unknown> => {
  const { queue } = session.presenter;
  return session.presenter.executing
    ? new Promise((go) => queue.addEventListener(QueueEvent.QUEUE_END, go))
    : Promise.resolve();
};

async function orderOf(id: string): Promise<JsonMap> {
  return (await server.call('platform orders/getone', { id })).datas as JsonMap;
}
const linesOf = async (id: string): Promise<JsonMap[]> => [(await orderOf(id)).extend_order_goods].flat() as JsonMap[];

test('an order has the plan, the count and the remark that were ordered', async () => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { order } = session.config;
  expect(session.prompts).toContain('下单成功！');
  const stored = await orderOf(order.orderID);
  const [line] = [stored.extend_order_goods].flat() as JsonMap[];
  expect(stored).toMatchObject({ buyer_name: '林晓', buyer_phone: '13000000155' });
  expect([line!.goods_num, line!.rec_id].map(String)).toEqual(['3', order.recID]);
});

test('who has ordered a copy that doesn’t come goes on in it with what is on the screen', async () => {
  const { order, project } = session.config;
  const drawn = project.data!;
  await server.spoil({ match: 'userplan/getone', action: 'drop', times: 9 });
  await run(new OrderAddCommand(DETAILS, false, true, true));
  await settled();
  await server.spoil();
  const [line] = await linesOf(order.orderID);
  expect([project.data, drawn.id, drawn.frames.length]).toEqual([drawn, String(line!.plan_id), 1]);
  expect(session.alerts).toEqual([]);
});

test('who has ordered a window reads the number of the order, also when that can’t be shown', async () => {
  const { alerts, config } = session;
  await server.spoil({ match: 'orders/getone', action: 'drop', times: 9 });
  await run(new OrderAddCommand(DETAILS));
  await settled();
  await server.spoil();
  const { order_sn } = await orderOf(config.order.orderID);
  expect(alerts.map(({ msg }) => msg)).toEqual([expect.stringContaining(`下单成功！订单 ${String(order_sn)} `)]);
});

test.each([
  ['order', ({ logics }: Session) => logics.order.placeOrder()],
  ['orderManager', ({ logics }: Session) => logics.menu.manageOrder('bind')],
] as const)('who orders a window that the shop can’t make is asked first (%s)', async (panel, order) => {
  session = await server.start({ plan_id: '5005' });
  const { alerts, views } = session;
  const setVisible = vi.fn();
  views.setPanel(panel, mockPanel<typeof panel>({ setVisible }));
  order(session);
  expect(alerts.map(({ msg }) => msg)).toEqual(['方案限制未通过，可能无法制作，是否继续下单？']);
  expect(setVisible).not.toHaveBeenCalled();
  alerts[0]!.buttons[0]!.callback!();
  expect(setVisible).toHaveBeenCalledWith(true);
});

test.each([
  ['drop', 'unsure', '订单可能已经生成'],
  ['html', 'unsure', '订单可能已经生成'],
  ['code400', 'failure', '下单失败，'],
  ['nodatas', 'unsure', '订单可能已经生成'],
])('an order that got no good answer (%s) isn’t shown as placed', async (action, outcome, text) => {
  const state = vi.spyOn(session.logics.order, 'switchState');
  await server.spoil({ match: 'platform orders/addo', action });
  await run(new OrderAddCommand(DETAILS));
  await server.spoil();
  expect(state).toHaveBeenLastCalledWith(outcome, expect.stringContaining(text));
  expect([session.config.order.placable, session.prompts]).toEqual([true, []]);
});

test('who opens a plan that an order has copied reads so', async () => {
  const wish = { planid: '5001', saveAs: '1', num: '1', buyer_name: '周雅琴' };
  const { datas } = await server.call('platform orders/addo', wish);
  const { order_sn } = await orderOf(String((datas as JsonMap).orderid));
  const { alerts, prompts } = await server.start({ plan_id: '5001' });
  expect([prompts.at(-1), alerts]).toEqual([`该方案已下单，修改不会用于订单 ${String(order_sn)}！`, []]);
});

test('a window that a colleague orders meanwhile is no second order for the customer unasked', async () => {
  const { alerts, config, logics } = session;
  const { id: planid, tel: buyer_phone, user: buyer_name } = config.project.data!;
  keepPeople();
  await server.call('platform orders/addo', { planid, saveAs: '1', num: '1', buyer_name, buyer_phone });
  await server.seen();
  const ordering = logics.order.submitOrder(DETAILS);
  await until(() => expect(alerts.map(({ msg }) => msg)).toEqual([expect.stringMatching(/是否再次下单/)]));
  alerts[0]!.buttons[1]!.callback!();
  await ordering;
  expect((await server.seen()).filter(({ name }) => name.includes('addo'))).toEqual([]);
});

test('nothing is ordered after a save that has failed', async () => {
  const plan = session.config.project.data!;
  session.logics.project.invalidateDesign();
  await server.spoil({ match: 'userplan/create', action: 'code400' });
  await run(new ProjectSaveCommand(plan));
  await server.spoil();
  await server.seen();
  await run(new OrderAddCommand(DETAILS, true));
  expect(await server.seen()).toEqual([]);
});

test('a plan becomes one more line of an order, and later saves tell the order', async () => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const id = session.config.order.orderID;
  const second = (await storeWindow(server)).id;
  session = await server.start({ plan_id: second });
  await run(new OrderBindCommand(id, second, 2, false));
  await settled();
  expect(session.prompts).toContain('订单绑定成功！');
  const plan = session.config.project.data!;
  session.config.order.rec.goods_num = 5;
  session.logics.project.invalidateDesign();
  await run(new ProjectSaveCommand(plan));
  const lines = [(await orderOf(id)).extend_order_goods].flat() as JsonMap[];
  expect(lines.map(({ goods_num }) => Number(goods_num))).toEqual([3, 5]);
});

test('the store’s own server takes plans and their orders, too', async () => {
  const { id } = session.config.project.data!;
  session = await server.start({ plan_id: id, runMode: 'erp', planType: 'erp' });
  const { config, logics } = session;
  const plan = config.project.data!;
  plan.id = '';
  logics.project.invalidateDesign();
  await run(new ProjectSaveCommand(plan));
  expect(plan.id).not.toBe(id);
  await run(new OrderAddCommand(DETAILS));
  await settled();
  config.order.rec.goods_num = 7;
  await server.seen();
  await run(new ProjectSaveCommand(plan));
  expect((await server.seen()).map(({ name }) => name)).toEqual(
    ['userplan/makerun', 'orders/getone', 'orders/updateOrder', 'orders/updategoods'].map((call) => `erp ${call}`),
  );
  const { datas } = await server.call('erp orders/getone', { id: config.order.orderID });
  const [line] = [(datas as JsonMap).extend_order_goods].flat() as JsonMap[];
  expect([Number(line!.goods_num), String(line!.plan_id)]).toEqual([7, plan.id]);
});

test.each([
  ['a plan', 'drop', ''],
  ['each window of a plan', 'drop', '5009'],
  ['each window of a plan', 'nodatas', '5009'],
])(
  '%s joins an order once, and the user reads so, although the answer was lost (%s)',
  async (_name, action, several) => {
    if (several) session = await server.start({ plan_id: several });
    await run(new OrderAddCommand(DETAILS, false, false));
    await settled();
    const { config } = session;
    const { orderID } = config.order;
    const plan = config.project.data!;
    const count = several ? plan.modules.length : 1;
    expect(count > 1).toBe(several !== '');

    // Neither the answer comes through nor, at first, what the order has by now.
    const lost = { match: 'orders/addgoods', action, after: true };
    await server.spoil(lost, { match: 'orders/getone', action: 'drop' });
    Object.assign(plan, { id: '', label: '书房' });
    await run(new ProjectSaveCommand(plan, { tip: false, split: several !== '' }));
    expect([plan.saveSuccess, plan.needSave]).toEqual([false, true]);
    await run(new ProjectSaveCommand(plan));
    expect(session.alerts.at(-1)!.msg).toContain('不能确定是否已加入订单');
    await server.spoil();
    await run(new ProjectSaveCommand(plan));
    await settled();
    expect(plan.saveSuccess).toBe(true);
    const lines = [(await orderOf(orderID)).extend_order_goods].flat() as JsonMap[];
    expect(lines.length).toBe(1 + count);
    expect(session.prompts).toContain('子订单新增成功！');
    expect(config.project.data!.id).toBe(String(lines[1]!.plan_id));
    expect(config.project.data!.needSave).toBe(false);
  },
);

test.each([
  ['placed', false],
  ['opened', true],
])('a line that couldn’t be loaded when its plan was %s is as it was ordered after a save', async (_when, isOpened) => {
  const { id, count } = Object.assign(session.config.project.data!, { count: 3 });
  session.config.order.rec.remark = '左侧';
  const lost = { match: 'orders/getone', action: 'drop' };
  if (!isOpened) await server.spoil(lost);
  await run(new OrderAddCommand({ ...DETAILS, num: count, orderTypeID: '22' }));
  await settled();
  const { orderID } = session.config.order;
  if (isOpened) {
    await run(new ProjectSaveCommand(session.config.project.data!));
    await server.spoil(lost);
    session = await server.start({ plan_id: id });
  }
  const { config, logics } = session;
  expect(config.order.placable).toBe(false);
  logics.project.invalidateSave();
  await run(new ProjectSaveCommand(config.project.data!));
  expect([config.project.data!.needSave, session.alerts.at(-1)!.msg]).toEqual([
    true,
    expect.stringContaining('没有更新'),
  ]);
  await server.spoil();
  await run(new ProjectSaveCommand(config.project.data!));
  expect(config.project.data!.needSave).toBe(false);
  expect(await linesOf(orderID)).toMatchObject([{ goods_num: 3, remark: '左侧', order_type: '22', plan_id: id }]);
});

test('a line that nobody has told of the last save of its plan goes no further until it is', async () => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const id = session.config.order.orderID;
  const plan_id = session.config.project.data!.id;
  await storePlan(server, planValues(), { planid: plan_id, price: '999' });
  const placed = await server.call('platform orders/submitorder', { id });
  expect(placed.datas).toEqual({ error: expect.stringContaining('与方案不一致') as string });

  session = await server.start({ plan_id });
  const { config, logics } = session;
  const plan = config.project.data!;
  expect([plan.needSave, logics.project.work.isUnsaved]).toEqual([true, false]);
  await run(new ProjectSaveCommand(plan));
  expect(await linesOf(id)).toMatchObject([{ goods_amount: plan.totalPrice }]);
  session = await server.start({ plan_id });
  expect(session.alerts).toEqual([]);
  expect(await server.call('platform orders/submitorder', { id })).toMatchObject({ code: 200 });
});

test('a copied line is the current one, and saving it leaves the first alone', async () => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { config, logics } = session;
  const plan = config.project.data!;
  const { id } = plan;
  await logics.orderMain.copyLine();
  logics.project.invalidateSave();
  await run(new ProjectSaveCommand(plan));
  const lines = await linesOf(config.order.orderID);
  expect(lines.map(({ plan_id }) => plan_id)).toEqual([id, plan.id]);

  // Without a product no new line begins, so the present one stays.
  const { recID } = config.order;
  config.product.data = null;
  logics.orderMain.newLine();
  await settled();
  expect([recID, config.order.recID]).toEqual([lines[1]!.rec_id, lines[1]!.rec_id]);
});

test('a copy whose answer was lost is made once', async () => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { orderID: orderid } = session.config.order;
  const total = async () =>
    ((await server.call('platform userplan/list', {})).datas as { pagination: { total: number } }).pagination.total;
  const before = await total();
  await server.spoil({ match: 'userplan/create', action: 'drop', after: true, times: 1 });
  await session.logics.orderMain.copyLine();
  await session.logics.orderMain.copyLine();
  expect([await total(), (await linesOf(orderid)).length]).toEqual([before + 1, 2]);
  await session.logics.orderMain.copyLine();
  expect([await total(), (await linesOf(orderid)).length]).toEqual([before + 2, 3]);
});

test('what isn’t saved of a line that is copied is stored in both, if the user wants it', async () => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { config, logics } = session;
  logics.orderOption.changeInstall('二楼');
  await logics.orderMain.copyLine();
  session.alerts.at(-1)!.buttons![0]!.callback!();
  await until(async () => expect(await linesOf(config.order.orderID)).toHaveLength(2));
  const plans = (await linesOf(config.order.orderID)).map(async ({ plan_id }) => {
    const { datas } = await server.call('platform userplan/getone', { id: String(plan_id) });
    return (datas as JsonMap).install;
  });
  expect(await Promise.all(plans)).toEqual(['二楼', '二楼']);
});

test('who gets no answer to such a copy reads so, and makes it by the next press', async () => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { alerts, config, logics } = session;
  const copy = async (): Promise<void> => {
    await logics.orderMain.copyLine();
    alerts.pop()!.buttons[1]!.callback!(); // only the copy has them
  };
  logics.orderOption.changeInstall('二楼');
  await server.spoil({ match: 'userplan/create', action: 'drop', after: true, times: 1 });
  await copy();
  const told = { buttons: [], msg: expect.stringContaining('子订单没有复制成功') as string };
  await until(() => expect(alerts).toMatchObject([told]));
  await settled();
  await copy();
  const installs = async () => (await linesOf(config.order.orderID)).map((line) => (line.extends as JsonMap).install);
  await until(async () => expect(await installs()).toEqual(['', '二楼']));
});

test.each(['nodatas', 'empty'])(
  'a copy joins the order once, also when its second answer is spoilt (%s)',
  async (action) => {
    session.config.order.rec.remark = '左侧';
    await run(new OrderAddCommand(DETAILS));
    await settled();
    const { alerts, config, logics } = session;
    await server.spoil({ match: 'orders/addgoods', action: 'drop', times: 2 });
    await logics.orderMain.copyLine();
    alerts.length = 0;
    await server.spoil({ match: 'orders/addgoods', action, after: true, times: 1 });
    await run(new ProjectSaveCommand(config.project.data!));
    const lines = await linesOf(config.order.orderID);
    expect([lines.map(({ remark }) => remark), alerts]).toEqual([['左侧', '左侧'], []]);
  },
);

test.each(['addo', 'addgoods'])(
  'whoever goes to another plan before %s has answered isn’t in that order',
  async (call) => {
    const { config, logics, presenter } = session;
    const { id } = config.project.data!;
    await run(new OrderAddCommand(DETAILS));
    await settled();
    const { orderID } = config.order;
    session.logics.project.resetOrder();
    await server.spoil({ match: `orders/${call}`, action: 'delay', ms: 100 });
    presenter.execute(
      call === 'addo' ? new OrderAddCommand(DETAILS) : new OrderBindCommand(orderID, id, 1, false, true),
    );
    logics.project.open('5001');
    await settled();
    await server.spoil();
    expect([config.project.data!.id, config.order.orderID, config.order.recID]).toEqual(['5001', '', '']);
  },
);

test('a late answer to a stored customer isn’t about the next one', async () => {
  const { config, logics } = session;
  await server.spoil({ match: 'client/create', action: 'delay', ms: 50 });
  const saving = run(new CustomerSaveCommand(config.customer.data!));
  logics.customer.setCustomer(new CustomerData({ customer_id: '8', true_name: '周', mob_phone: '13000000156' }));
  await saving;
  await server.spoil();
  expect([session.prompts.at(-1), config.customer.data!.customerID]).toEqual(['顾客资料保存成功！', '8']);
});

test('a count that is taken back after the order counts for its line, too', async () => {
  const { config, logics, presenter } = session;
  const plan = config.project.data!;
  logics.property.changeCount(3);
  await run(new ProjectSaveCommand(plan));
  await run(new OrderAddCommand(DETAILS));
  await settled();
  presenter.undo();
  await run(new ProjectSaveCommand(plan));
  expect([plan.count, await linesOf(config.order.orderID)]).toMatchObject([1, [{ goods_num: 1 }]]);
});

test('an order’s store comes with the number and the kind that prices depend on', async () => {
  const { id } = session.config.project.data!;
  const store = { runMode: 'erp', planType: 'erp' };
  session = await server.start({ plan_id: id, ...store });
  const { config, logics } = session;
  const dealer = config.dealer.list.find(({ storeTypeID }) => storeTypeID)!;
  logics.dealer.setDealer(dealer);
  config.project.data!.id = '';
  await run(new ProjectSaveCommand(config.project.data!));
  await run(new OrderAddCommand(DETAILS));
  await settled();
  await logics.orderMain.copyLine(); // a plan that was made in an order doesn't name the store itself
  const { storeID, storeNumber, storeTypeID } = dealer;
  session = await server.start({ plan_id: config.project.data!.id, ...store });
  expect(session.config.dealer.data).toMatchObject({ storeID, storeNumber, storeTypeID });
});

test.each([
  ['a new order', ({ logics }: Session) => logics.order.submitOrder(DETAILS)],
  ['an order', ({ logics }: Session, known: OrderData) => logics.orderManager.bindToOrder(known)],
])('a window that goes into %s of another customer stays as it was stored for the first', async (_case, order) => {
  const next = { buyer_name: '唐宁', buyer_phone: '13000000177' };
  const added = await server.call('platform orders/addo', { planid: '5001', saveAs: '1', num: '1', ...next });
  const known = new OrderData(await orderOf(String((added.datas as JsonMap).orderid)));
  const { config, logics } = session;
  const plan = config.project.data!;
  const { id } = plan;
  logics.customer.setCustomer(config.customer.data!);
  plan.install = '厨房';
  await run(new ProjectSaveCommand(plan));
  logics.customer.setCustomer(new CustomerData({ true_name: next.buyer_name, mob_phone: next.buyer_phone }));
  plan.install = '书房';
  await order(session, known);
  await settled();
  const { plan_id } = (await linesOf(config.order.orderID)).at(-1)!;
  const look = async (planID: unknown) =>
    pick(
      (await server.call('platform userplan/getone', { id: String(planID) })).datas as JsonMap,
      'customername',
      'install',
    );
  expect(await look(id)).toEqual({ customername: '林晓', install: '厨房' });
  expect(await look(plan_id)).toEqual({ customername: '唐宁', install: '书房' });
});

test.each([
  ['a new order', ({ logics }: Session) => logics.order.submitOrder(DETAILS)],
  ['a further line', ({ logics }: Session) => logics.orderMain.addWindow()],
])('a window begun in the place of a stored one leaves that as it was, in %s', async (where, order) => {
  const { config } = session;
  const plan = config.project.data!;
  if (where === 'a further line') {
    await run(new OrderAddCommand(DETAILS));
    await settled();
    config.order.rec.remark = '外开';
    await run(new ProjectSaveCommand(plan));
  }
  const { id } = plan;
  const widthOf = async (planID: string): Promise<unknown> =>
    ((await server.call('platform userplan/getone', { id: planID })).datas as JsonMap).plan_l;
  const before = await widthOf(id);
  await run(new ProjectClearCommand());
  addFirstFrame();
  session.logics.orderOption.changeInstall('次卧');
  config.order.rec.order_type = '1';
  await LocalPlanUtil.keep(plan); // there was no network yet
  const { localId } = plan;
  await order(session);
  await settled();
  await until(() => expect(['', id]).not.toContain(plan.id));
  expect([await widthOf(id), Number(await widthOf(plan.id))]).toEqual([before, 2000]);
  expect((await LocalPlanUtil.list()).map((kept) => kept.id)).not.toContain(localId); // else it is ordered again from there
  if (where !== 'a further line') return;
  const lines = await linesOf(config.order.orderID);
  const told = lines.map(({ goods_num, order_type, remark }) => [goods_num, order_type, remark].map(String));
  expect(told).toEqual([
    ['3', '21', '外开'],
    ['1', '1', ''],
  ]);
  const { datas } = await server.call('platform userplan/getone', { id: plan.id });
  expect(datas).toMatchObject({ install: '次卧' });
});

test('who orders a window for somebody else leaves name, remark, room and photos to the first one', async () => {
  const { alerts, config, logics } = session;
  const plan = config.project.data!;
  const look = async (id: unknown) =>
    pick(
      (await server.call('platform userplan/getone', { id: String(id) })).datas as JsonMap,
      'holeList',
      'install',
      'planname',
    );
  const { id } = plan;
  logics.customer.setCustomer(config.customer.data!);
  const note = plan.mainFrame!.orderOptions!.find(({ editType }) => editType === '2')!;
  note.value = '左边有管道';
  assign(plan, { count: 2, install: '厨房', label: '林晓厨房' });
  await logics.navigator.uploadHolePhoto(PHOTO);
  await run(new ProjectSaveCommand(plan));
  logics.customer.setCustomer(new CustomerData({ true_name: '唐宁', mob_phone: '13000000177' }));
  await logics.order.submitOrder({ ...DETAILS, projectName: '唐宁厨房' });
  await settled();
  const [line] = await linesOf(config.order.orderID);
  expect([await look(id), await look(line!.plan_id)]).toEqual([
    { holeList: [expect.stringContaining('http')], install: '厨房', planname: '林晓厨房' },
    { holeList: [], install: '', planname: '唐宁厨房' },
  ]);
  expect([note.value, alerts]).toEqual(['', []]);
});

test('who leaves the panel while the plan is being saved neither orders nor binds it', async () => {
  const { config, logics } = session;
  await server.seen();
  for (const [panel, start] of [
    [logics.order, () => logics.order.submitOrder(DETAILS)],
    [logics.orderManager, () => logics.orderManager.bindToOrder(new OrderData({ order_id: '7001' }))],
  ] as const) {
    logics.project.invalidateSave();
    const going = start();
    panel.displayView(false);
    await going;
    await settled();
  }
  const calls = (await server.seen()).map(({ name }) => name.replace('platform ', ''));
  expect(calls.filter((name) => /create|addo|addgoods/.test(name))).toEqual(['userplan/create', 'userplan/create']);
  expect(config.order.placable).toBe(true);
});

test('a window whose check fails during the save is neither ordered nor bound', async () => {
  session = await server.start({ plan_id: '5004' }); // one of its bars has no edge material
  const { config, logics } = session;
  const states = [logics.order, logics.orderManager].map((panel) => vi.spyOn(panel, 'switchState').mockReturnValue());
  for (const start of [
    () => logics.order.submitOrder(DETAILS),
    () => logics.orderManager.bindToOrder(new OrderData({ order_id: '7001' })),
  ]) {
    logics.project.invalidateDesign();
    await server.seen();
    await start();
    await settled();
    const calls = (await server.seen()).map(({ name }) => name.replace('platform ', ''));
    expect(calls.filter((name) => /create|addo|addgoods/.test(name))).toEqual(['userplan/create']);
  }
  expect(config.project.data!.passValidate).toBe(2);
  for (const state of states) expect(state).toHaveBeenLastCalledWith('failure', expect.stringContaining('验算未通过'));
});

test('the lines of a split plan are as they are after a save', async () => {
  session = await server.start({ plan_id: '5009' });
  const { config, logics } = session;
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { orderID } = config.order;
  const look = async () => (await linesOf(orderID)).map(({ color_name, goods_spec }) => [color_name, goods_spec]);
  const before = await look();
  await logics.orderMain.openLine(config.order.data!.goodsList[1]!); // a corner post
  logics.project.invalidateDesign();
  await run(new ProjectSaveCommand(config.project.data!));
  expect(config.project.data!.hosts).toEqual([config.project.data!.corners[0]]);
  expect(await look()).toEqual(before);

  // With a second window the line is as large as both.
  await logics.orderMain.openLine(config.order.data!.goodsList[0]!);
  const [frame] = config.project.data!.frames;
  const { height, width } = frame!;
  const above = addBeside(frame!, DockUtil.TOP);
  await run(new ProjectSaveCommand(config.project.data!));
  const acreage = ((height + above.height) * width) / 1e6;
  expect((await look())[0]![1]).toBe(`${width}x${height + above.height}|${acreage}`);
});

test('a plan outside the order isn’t for its customer, also when nothing was drawn for the order', async () => {
  const { config, logics } = session;
  await run(new OrderAddCommand(DETAILS));
  await settled();
  logics.orderMain.newLine();
  await settled();
  expect([config.project.data!.empty, config.customer.data!.label]).toEqual([true, '林晓']);
  logics.project.newPlanInternal();
  await settled();
  expect([config.order.placable, config.customer.data!.label, config.customer.data!.tel]).toEqual([true, '', '']);
});

test('what was done to the order elsewhere is shown, and what isn’t saved of its line stays', async () => {
  const { config, logics } = session;
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { order } = config;
  const { orderID: orderid, recID: rec_id } = order;
  await server.call('platform orders/allcopy', { order_id: orderid, rec_id });
  await server.call('platform orders/updategoods', { orderid, rec_id, planid: config.project.data!.id, num: 4 });
  order.rec.remark = '改过';
  logics.project.invalidateSave();
  await logics.orderMain.refreshOrder();
  expect([order.data!.goodsList.length, order.rec.remark]).toEqual([2, '改过']);
  expect([order.rec.goods_num, config.project.data!.count]).toEqual([4, 4]);
});

test.each([
  ['nothing', '湖滨路9号'],
  ['call', ''],
  ['answer', '湖滨路9号'],
])('a new line brings all that was typed into the order, also when its first %ss were lost', async (lost, street) => {
  await run(new OrderAddCommand(DETAILS));
  await settled();
  const { alerts, config, logics } = session;
  const { order } = config;
  const plan = config.project.data!;
  plan.id = ''; // another window for the same order
  logics.orderMain.selectRec(null);
  if (lost !== 'nothing') {
    await server.spoil({ match: 'orders/addgoods', action: 'drop', after: lost === 'answer', times: 2 });
    await run(new ProjectSaveCommand(plan));
    expect(alerts.splice(0).map(({ msg }) => msg)).toEqual([expect.stringContaining('不能确定是否已加入订单')]);
  }
  config.customer.data!.take({ projectAddress: street });
  order.rec.remark = '书房';
  logics.property.changeCount(2);
  await run(new ProjectSaveCommand(plan));
  const stored = await orderOf(order.orderID);
  expect([stored.extend_order_common, stored.extend_order_goods]).toMatchObject([
    { street },
    [{}, { goods_num: 2, remark: '书房', plan_id: plan.id }],
  ]);
  const news = alerts.filter(({ title }) => title !== '算料'); // the fixture was never calculated
  expect([news, plan.needSave, order.rec.goods_num, order.rec.remark]).toEqual([[], false, 2, '书房']);
});

test('who copies a line of a split order gets the casing, too, whose frame has another line', async () => {
  session = await server.start({ plan_id: '5009' });
  const { config, logics } = session;
  vi.spyOn(logics.pocket, 'screenshot').mockReturnValue(null); // needs a page
  const choice = { type: '双包占中', material: '包套平板', plate: '扣板40', holeThickness: 240 };
  logics.pocket.choose({ ...choice, useType: 1, borderNum: 3, wrappingPosition: '左右上' });
  await run(new ProjectSaveCommand(config.project.data!));
  const { totalPrice } = config.project.data!;
  await run(new OrderAddCommand(DETAILS));
  await settled();
  for (const place of [0, 2]) {
    await logics.orderMain.openLine(config.order.data!.goodsList[place]!);
    const line = config.project.data!;
    const { totalPrice: own } = line;
    expect(line.hasPocket, 'it goes around the whole opening, and belongs to the main frame').toBe(place === 0);
    logics.project.invalidateDesign();
    await run(new ProjectSaveCommand(line));
    expect([line.hosts.length, line.totalPrice]).toEqual([1, own]);
  }
  await run(new ProjectSaveCommand(config.project.data!, { saveAs: true }));
  await settled();
  expect(config.project.data!.totalPrice).toBe(totalPrice);
  expect(logics.pocket.bordure).toMatchObject({ bordureTypeOption: { value: '双包占中' }, borderNum: 3 });
});
