import { OrderData } from '@edit/catalog/business/OrderData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { OrderAddCommand } from '@edit/workflow/orders/OrderAddCommand';
import { OrderBindCommand } from '@edit/workflow/orders/OrderBindCommand';
import { keepPeople } from '@edit/workflow/people';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { beforeEach, expect, test, vi } from 'vitest';
import { storeAnew, storeOpenPlan, storeWindow } from './planStore';

const server = EditorServer.forTests();
const DETAILS = { num: 1, projectName: '三樘', orderTypeID: '21', pro_type: '20', remark: '加急' };
let session: Session;
let plan: ProjectData;

beforeEach(async () => {
  session = await server.start({ plan_id: (await storeWindow(server)).id });
  const { customer, dealer, project } = session.config;
  Object.assign(customer.data!, { label: '林晓', tel: '13000000155', provinceID: '1', cityID: '11', areaID: '111' });
  Object.assign(dealer.data!, { storeID: '125', storeName: '栎岸演示门店' });
  plan = project.data!;
  keepPeople(); // it was drawn for them
});

const settled = (): Promise<void> => until(() => expect(session.presenter.executing).toBe(false));
const total = async (call: string): Promise<number> =>
  ((await server.call(`platform ${call}`, {})).datas as { pagination: { total: number } }).pagination.total;
const orderOf = async (id: string): Promise<JsonMap> =>
  (await server.call('platform orders/getone', { id })).datas as JsonMap;
const stored = async (id: string): Promise<JsonMap> =>
  (await server.call('platform userplan/getone', { id })).datas as JsonMap;

/** The work is done, and its answer is lost or spoilt. */
const loseAnswer = (match: string, action = 'drop'): Promise<void> =>
  server.spoil({ match, action, after: true, times: 1 });

/** The open plan is a copy, which belongs to no order. */
async function copyPlan(): Promise<void> {
  const { config, logics } = session;
  logics.project.resetOrder();
  Object.assign(config.project.data!, { id: await storeOpenPlan(server), edit_time: '' });
}

/** A save that finds the plan of a colleague. */
async function answerSave(label: string): Promise<void> {
  session.alerts.length = 0;
  const save = run(new ProjectSaveCommand(plan));
  await until(() => expect(session.alerts[0]?.msg).toContain('林演示 已修改并保存了该方案'));
  session.alerts[0]!.buttons!.find((button) => button.label === label)!.callback!();
  await save;
}

test.each(['drop', 'html', 'nodatas'])(
  'a new plan is one plan, although its first answer was lost: %s',
  async (how) => {
    const count = await total('userplan/list');
    plan.id = '';
    await loseAnswer('userplan/create', how);
    await run(new ProjectSaveCommand(plan));
    expect([plan.id, plan.saveSuccess]).toEqual(['', false]);

    await run(new ProjectSaveCommand(plan));
    expect([await total('userplan/list'), plan.saveSuccess]).toEqual([count + 1, true]);
  },
);

test('a new plan that was deleted after its answer was lost can be saved as another one', async () => {
  plan.id = '';
  await loseAnswer('userplan/create');
  await run(new ProjectSaveCommand(plan));
  const { list } = (await server.call('platform userplan/list', {})).datas as { list: JsonMap[] };
  await server.call('platform userplan/delete', { id: String(list[0]!.id) });
  await run(new ProjectSaveCommand(plan));
  expect([plan.saveSuccess, session.alerts.at(-1)!.buttons!.map(({ label }) => label)]).toEqual([
    false,
    ['另存', '取消'],
  ]);
});

test('a new plan whose answer was lost may have been corrected by a colleague', async () => {
  plan.id = '';
  await loseAnswer('userplan/create');
  await run(new ProjectSaveCommand(plan));
  const { list } = (await server.call('platform userplan/list', {})).datas as { list: JsonMap[] };
  await storeAnew(server, String(list[0]!.id));
  await answerSave('取消');
  expect([plan.saveSuccess, (await stored(plan.id)).planname]).toEqual([false, '书房']);
});

test('what a colleague corrects in an order whose answer was lost stays', async () => {
  const { alerts, config, logics } = session;
  await loseAnswer('orders/addo');
  await logics.order.submitOrder(DETAILS);
  await settled();
  const { list } = (await server.call('platform orders/list', {})).datas as { list: JsonMap[] };
  const [{ extend_order_goods: lines, order_id }] = list as [JsonMap];
  const { plan_id } = (lines as JsonMap[])[0] as { plan_id: string };
  await storeAnew(server, plan_id);
  await server.call('platform orders/updatePreOrder', { order_id: String(order_id), address: '新路 2 号' });
  alerts.length = 0;
  await logics.order.submitOrder(DETAILS);
  await until(() => expect([config.project.data!.id, alerts]).toEqual([plan_id, []]));
  expect((await orderOf(String(order_id))).extend_order_common).toMatchObject({ street: '新路 2 号' });
  expect((await stored(plan_id)).planname).toBe('书房');
});

test('what was drawn since follows as a change of the same plan', async () => {
  const count = await total('userplan/list');
  plan.id = '';
  await loseAnswer('userplan/create');
  await run(new ProjectSaveCommand(plan));
  plan.install = '二楼';
  await server.seen();
  await run(new ProjectSaveCommand(plan));
  const [first, second] = (await server.seen()).map(({ fields }) => fields);
  expect([first!.planid, second!.planid, second!.install]).toEqual([undefined, plan.id, '二楼']);
  expect([await total('userplan/list'), (await stored(plan.id)).install]).toEqual([count + 1, '二楼']);

  // A lost answer to a later save isn't taken for somebody else's change.
  plan.install = '三楼';
  await loseAnswer('userplan/create');
  await run(new ProjectSaveCommand(plan));
  plan.install = '四楼';
  await run(new ProjectSaveCommand(plan));
  expect([plan.saveSuccess, (await stored(plan.id)).install]).toEqual([true, '四楼']);
});

test.each([
  ['drop', 'a plan that was never saved', true],
  ['nodatas', 'a plan that was saved before, so that the order has a copy', false],
])('one press, one order: %s, %s', async (how, _plan, isNew) => {
  const count = await total('orders/list');
  if (isNew) plan.id = '';
  const { alerts, config, logics } = session;
  await loseAnswer('orders/addo', how);
  await logics.order.submitOrder(DETAILS);
  await settled();
  expect([config.order.placable, await total('orders/list')]).toEqual([true, count + 1]);
  await logics.order.submitOrder(DETAILS);
  await settled();
  expect([config.order.placable, await total('orders/list'), alerts]).toEqual([false, count + 1, []]);

  // For somebody else it is another order.
  await copyPlan();
  await loseAnswer('orders/addo', how);
  await logics.order.submitOrder(DETAILS);
  await settled();
  logics.order.displayView(false);
  Object.assign(config.customer.data!, { label: '周雅琴', tel: '13000000157' });
  await logics.order.submitOrder(DETAILS);
  await settled();
  expect(await total('orders/list')).toBe(count + 3);
});

test('an order without an answer that has gone on meanwhile is no failure, as long as nothing else is wanted', async () => {
  const { alerts, config, logics } = session;
  await loseAnswer('orders/addo');
  await logics.order.submitOrder(DETAILS);
  await settled();
  const { list } = (await server.call('platform orders/list', {})).datas as { list: JsonMap[] };
  const editid = String(list[0]!.order_id);
  for (const staten of ['2', '3', '4']) await server.call('platform orders/upedit', { editid, staten });
  alerts.length = 0;
  await logics.order.submitOrder(DETAILS);
  await settled();
  expect([config.order.orderID, alerts.map(({ msg }) => msg)]).toEqual([editid, []]);
});

test('a plan joins an order once', async () => {
  const { alerts, config, logics } = session;
  await logics.order.submitOrder(DETAILS);
  await settled();
  const order = new OrderData(await orderOf(config.order.orderID));
  await copyPlan();
  await loseAnswer('orders/addgoods');
  for (let i = 0; i < 2; i++) {
    await logics.orderManager.bindToOrder(order);
    await settled();
  }
  expect([(await orderOf(order.id)).extend_order_goods, alerts]).toMatchObject([[{}, {}], []]);
});

test('who gets no answer to an order reads of it after the next save, and before another one is placed', async () => {
  const { alerts, logics, prompts } = session;
  const save = async (): Promise<void> => {
    logics.project.invalidateDesign();
    await run(new ProjectSaveCommand(plan));
  };
  Object.assign(plan, { user: '林晓', tel: '13000000155' });
  const count = await total('orders/list');
  await save(); // it is drawn for them
  await loseAnswer('orders/addo');
  await logics.order.submitOrder(DETAILS);
  await settled();
  logics.order.displayView(false);
  await save();
  expect(prompts.at(-1)).toMatch(/^方案保存成功！该方案已下单，修改不会用于订单 D/);
  for (const [label, more] of [
    ['否', 1],
    ['是', 2],
  ] as const) {
    alerts.length = 0;
    const ordering = logics.order.submitOrder(DETAILS);
    await until(() => expect(alerts[0]?.msg).toMatch(/^该方案已在订单 D\S+ 中，是否再次下单？/));
    alerts[0]!.buttons.find((button) => button.label === label)!.callback!();
    await ordering;
    await settled();
    expect(await total('orders/list')).toBe(count + more);
  }
});

test('a save that is repeated after a colleague’s is asked about', async () => {
  plan.install = '二楼';
  await loseAnswer('userplan/create');
  await run(new ProjectSaveCommand(plan));
  await storeAnew(server, plan.id);
  await answerSave('取消');
  expect([plan.saveSuccess, (await stored(plan.id)).planname]).toEqual([false, '书房']);
});

test.each(['', '林晓', '唐宁'])(
  'who orders a plan that a colleague has changed opens that first (into the order of: %s)',
  async (buyer_name) => {
    const wish = { planid: '5001', saveAs: '1', num: '1', buyer_name };
    const added = buyer_name && (await server.call('platform orders/addo', wish));
    const { config, logics, prompts } = session;
    const counts = () => Promise.all(['orders/list', 'userplan/list'].map(total));
    const before = await counts();
    await storeAnew(server, plan.id);
    if (added)
      await logics.orderManager.bindToOrder(new OrderData(await orderOf(String((added.datas as JsonMap).orderid))));
    else await logics.order.submitOrder(DETAILS);
    await settled();
    expect([await counts(), (await stored(plan.id)).planname]).toEqual([before, '书房']);
    expect([prompts.at(-1), config.project.data!.label]).toEqual([
      '该方案已在别处修改，现在显示的是最新的方案！',
      '书房',
    ]);
  },
);

test('who puts a plan into an order once more after its save got no answer isn’t told of their own save', async () => {
  const { alerts, config, logics } = session;
  const { datas } = await server.call('platform orders/addo', { planid: '5001', saveAs: '1', buyer_name: '林晓' });
  const order = new OrderData(await orderOf(String((datas as JsonMap).orderid)));
  await run(new ProjectSaveCommand(plan));
  await loseAnswer('userplan/create');
  await logics.orderManager.bindToOrder(order);
  expect(alerts.splice(0).map(({ msg }) => msg)).toEqual([expect.stringContaining('方案没有保存成功')]);
  await logics.orderManager.bindToOrder(order);
  await settled();
  expect([config.order.orderID, alerts]).toEqual([order.id, []]);
});

test('who binds a new plan again after a lost answer is through with the list of orders', async () => {
  const { alerts, config, logics } = session;
  const { datas } = await server.call('platform orders/addo', { planid: '5001', saveAs: '1', buyer_name: '林晓' });
  const order = new OrderData(await orderOf(String((datas as JsonMap).orderid)));
  plan.id = '';
  await loseAnswer('orders/addgoods');
  await logics.orderManager.bindToOrder(order);
  await settled();
  const [close, tell] = [vi.spyOn(logics.orderManager, 'displayView'), vi.spyOn(logics.orderManager, 'switchState')];
  await logics.orderManager.bindToOrder(order);
  await settled();
  expect([config.order.orderID, close.mock.calls, tell.mock.calls, alerts]).toEqual([order.id, [[false]], [], []]);
});

test('windows that are ordered apart are ordered as they are drawn, or not at all', async () => {
  session = await server.start({ plan_id: '5009' });
  const { config } = session;
  plan = config.project.data!;
  const { id } = plan;
  await server.spoil({ match: 'orders/addo', action: 'drop', times: 1 });
  await run(new OrderAddCommand(DETAILS, false, true, true)); // which never arrives
  edit(new VertexChangeCommand(plan.mainFrame!, 'x', 1900));
  await run(new ProjectSaveCommand(plan));
  await run(new OrderAddCommand(DETAILS, false, true, true));
  await settled();
  const { orderID } = config.order;
  const widths = async () => ((await orderOf(orderID)).extend_order_goods as JsonMap[]).map(({ goods_l }) => goods_l);
  expect([await widths(), session.alerts]).toEqual([[1900, 80, 1800, 80, 600], []]);

  session = await server.start({ plan_id: id });
  await storeAnew(server, id); // by a colleague, at the very moment
  session.alerts.length = 0;
  for (const order of [
    new OrderAddCommand(DETAILS, false, true, true),
    new OrderBindCommand(orderID, id, 1, true, true),
  ])
    await run(order);
  const told = expect.stringContaining('现在显示的是最新的方案');
  await until(() => expect(session.prompts).toContainEqual(told));
  expect(await widths()).toHaveLength(5);
});

test('two people on one plan: the second one chooses', async () => {
  await storeAnew(server, plan.id);
  plan.label = '主卧';
  await answerSave('覆盖');
  expect(session.alerts[0]!.buttons!.map(({ label }) => label)).toEqual(['另存', '覆盖', '取消']);
  expect([plan.saveSuccess, (await stored(plan.id)).planname]).toEqual([true, '主卧']);
});
