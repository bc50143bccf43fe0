import { beforeEach, expect, test } from 'vitest';
import { PriceData } from '@edit/document/plan/PriceData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import type { JsonMap } from '@edit/framework/records/VO';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues, run as edit } from '@tests/fixtures/edits';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { storePlan, storeWindow } from './planStore';

const server = EditorServer.forTests();
let session: Session;

/** An order for two windows, the first of which is open. */
beforeEach(async () => {
  const first = await storeWindow(server);
  const second = await storeWindow(server);
  await server.call('platform orders/batchOrder', {
    id: `${first.id},${second.id}`,
    buyer_name: '林晓',
    order_type: 21,
  });
  session = await server.start({ plan_id: first.id });
});

const settled = async (): Promise<void> => {
  const { presenter } = session;
  if (presenter.executing) await new Promise((go) => presenter.queue.addEventListener(QueueEvent.QUEUE_END, go));
};

/** Total and counts of the open order, which must be those that the server has. */
async function figures(): Promise<unknown[]> {
  const { data, orderID } = session.config.order;
  const stored = (await server.call('platform orders/getone', { id: orderID })).datas as JsonMap;
  const lines = stored.extend_order_goods as readonly JsonMap[];
  const shown = [data!.sell_price, ...data!.goodsList.map(({ goods_num }) => goods_num)];
  expect(shown).toEqual([stored.sell_price, ...lines.map(({ goods_num }) => goods_num)]);
  return shown;
}

test('the open order shows what is stored, whatever becomes of its lines', async () => {
  const { alerts, config, logics } = session;
  expect(await figures()).toEqual(['3834.80', 1, 1]);

  // Typed, and left without saving.
  logics.property.changeCount(3);
  const [first, second] = config.order.data!.goodsList;
  await logics.orderMain.openLine(second!);
  expect(await figures()).toEqual(['3834.80', 1, 1]);

  logics.property.changeCount(2);
  await run(new ProjectSaveCommand(config.project.data!));
  expect(await figures()).toEqual(['5752.20', 1, 2]);
  await logics.orderMain.copyLine();
  await settled();
  expect(await figures()).toEqual(['9587.00', 1, 2, 2]);
  await logics.orderMain.deleteLine(first!);
  expect(await figures()).toEqual(['7669.60', 2, 2]);
  logics.property.changeCount(5);
  logics.project.leave(() => {});
  expect(alerts.at(-1)!.msg).toContain('和订单信息尚未保存');
  expect(logics.order.hindrance).toBe('方案已在订单中');
  logics.orderMain.newLine();
  await settled();
  expect(logics.order.hindrance).toContain('方案保存后即加入当前订单');
  expect(await figures()).toEqual(['7669.60', 2, 2]);
});

test('a line is compared with its plan when it is opened beside another one', async () => {
  const { config, logics } = session;
  const [, second] = config.order.data!.goodsList;
  await storePlan(server, planValues(), { planid: second!.plan_id, price: '999' }); // whose answer got lost
  await logics.orderMain.openLine(second!);
  expect(config.project.data!.needSave).toBe(true);
});

test('a line that others have changed is shown as it is before it is deleted', async () => {
  const { config, logics, prompts } = session;
  const second = () => config.order.data!.goodsList[1]!;
  await server.call('platform orders/goodsremark', { editid: second().rec_id, remark: '左开' });
  expect([await logics.orderMain.deleteLine(second()), second().remark]).toEqual([false, '左开']);
  expect(prompts.at(-1)).toContain('已修改该子订单，请核对后重试');
  await server.spoil({ match: 'orders/delete_goods', action: 'drop', after: true, times: 1 });
  expect([await logics.orderMain.deleteLine(second()), config.order.data!.goodsList.length]).toEqual([true, 1]);
  expect(session.alerts.at(-1)!.title).toContain('301'); // its answer got lost
});

test('a window that is begun in an open order has nothing of the line that was open', () => {
  const { config, logics } = session;
  Object.assign(config.order.rec, { remark: '左开' });
  logics.project.create(null, false);
  expect(config.order).toMatchObject({ recID: '', rec: { remark: '', goods_num: 1 }, data: { goodsList: [{}, {}] } });
});

test('a line that was drawn anew elsewhere is shown as it is by now, and not copied as it was', async () => {
  const { alerts, config, logics, prompts } = session;
  for (const act of [() => logics.orderMain.refreshOrder(), () => logics.orderMain.copyLine()]) {
    config.project.data!.edit_time = '1'; // somebody has stored the plan since
    await act();
    await until(() => expect(Number(config.project.data?.edit_time)).toBeGreaterThan(1));
    await settled();
    expect([alerts, prompts.at(-1)]).toEqual([[], expect.stringContaining('现在显示的是最新的方案')]);
  }
  expect(config.order.data!.goodsList).toHaveLength(2);
});

test('what was typed for a line comes back with the plan that this device has kept', async () => {
  const { config, logics } = session;
  logics.property.changeCount(3);
  config.order.rec.remark = '左侧';
  await LocalPlanUtil.keep(config.project.data!);
  const [kept] = await LocalPlanUtil.list();
  logics.project.open(kept!.file, { local: true });
  await settled();
  expect(config.order.rec).toMatchObject({ goods_num: 3, remark: '左侧' });
  await run(new ProjectSaveCommand(config.project.data!));
  expect(await figures()).toEqual(['7669.60', 3, 1]);
});

test('a window that was widened and left unsaved comes back unchecked, and is saved at its own price', async () => {
  edit(new VertexChangeCommand(session.config.project.data!.mainFrame!, 'x', 3000));
  await session.logics.project.work.keepUnsaved();
  const [kept] = await LocalPlanUtil.list();
  session = await server.start(); // with nothing of the catalog
  session.logics.project.open(kept!.file, { local: true, isDraft: true });
  await settled();
  const plan = session.config.project.data!;
  expect(plan).toMatchObject({ needValidate: true, passValidate: 0 });
  await run(new ProjectSaveCommand(plan));
  expect(await figures()).toEqual(['5358.11', 1, 1]);
});

test('what was typed of the order’s customer is kept with the plan, and gone when that is left unsaved', async () => {
  const { config, logics } = session;
  const [first, second] = config.order.data!.goodsList;
  const buyer = async (): Promise<unknown> =>
    ((await server.call('platform orders/getone', { id: config.order.orderID })).datas as JsonMap).buyer_name;
  const type = (label: string): void => {
    config.customer.data!.take({ label });
    config.dealer.data!.sellerName = label;
  };
  type('周雅琴');
  await logics.orderMain.openLine(second!);
  expect([config.customer.data!.label, config.dealer.data!.sellerName]).not.toContain('周雅琴');
  await run(new ProjectSaveCommand(config.project.data!));
  expect(await buyer()).toBe('林晓');

  type('周雅琴');
  logics.project.invalidateSave();
  await logics.project.work.keepUnsaved();
  const [kept] = await LocalPlanUtil.list();
  await logics.orderMain.openLine(first!);
  logics.project.open(kept!.file, { local: true, isDraft: true });
  await settled();
  expect([config.customer.data!.label, config.dealer.data!.sellerName]).toEqual(['周雅琴', '周雅琴']);
  await run(new ProjectSaveCommand(config.project.data!));
  expect(config.order.data!.customer).toBe('周雅琴');
  await logics.orderMain.openLine(first!);
  expect([await buyer(), config.customer.data!.label]).toEqual(['周雅琴', '周雅琴']);
});

test('a save writes over what others have changed in the order only what was typed here', async () => {
  const { config, logics } = session;
  const { orderID, recID } = config.order;
  await server.call('platform orders/updateOrder', { orderid: orderID, buyer_name: '唐宁', addr_info: '湖畔路8号' });
  const line = { orderid: orderID, rec_id: recID, planid: config.project.data!.id };
  await server.call('platform orders/updategoods', { ...line, num: 4, goods_remark: '装内开纱' });
  config.customer.data!.take({ projectAddress: '湖畔路9号' });
  config.order.rec.order_type = '22';
  logics.project.invalidateSave();
  await run(new ProjectSaveCommand(config.project.data!));
  const stored = (await server.call('platform orders/getone', { id: orderID })).datas as JsonMap;
  const [first] = stored.extend_order_goods as readonly JsonMap[];
  expect([stored.buyer_name, first]).toMatchObject(['唐宁', { goods_num: 4, remark: '装内开纱', order_type: '22' }]);
  expect(JSON.stringify(stored)).toContain('湖畔路9号');
  expect(config.project.data!.count).toBe(4);
});

test.each(['updateOrder', 'updategoods'])(
  'what others change in the order while a save is on its way stays (%s)',
  async (call) => {
    const { config, logics } = session;
    const { orderID, recID } = config.order;
    config.customer.data!.take({ projectAddress: '湖畔路9号' });
    config.order.rec.remark = '装内开纱';
    logics.project.invalidateSave();
    await server.seen();
    await server.spoil({ match: `orders/${call}`, action: 'delay', ms: 500, times: 1 });
    const saving = run(new ProjectSaveCommand(config.project.data!));
    await expect.poll(async () => JSON.stringify(await server.seen())).toContain(`orders/${call}`);
    await server.call('platform orders/updatePreOrder', { order_id: orderID, buyer_name: '唐宁' });
    const line = { orderid: orderID, rec_id: recID, planid: config.project.data!.id };
    await server.call('platform orders/updategoods', { ...line, num: 4 });
    await saving;
    await server.spoil();
    const stored = (await server.call('platform orders/getone', { id: orderID })).datas as JsonMap;
    expect(stored).toMatchObject({
      buyer_name: '唐宁',
      extend_order_common: { street: '湖畔路9号' },
      extend_order_goods: [{ goods_num: 4, remark: '装内开纱' }, {}],
    });
    expect([session.alerts, config.project.data!.needSave]).toEqual([[], false]);
  },
);

test('what has arrived in a line without an answer can be corrected and taken back, and nobody else wrote it', async () => {
  const { alerts, config, logics } = session;
  const { orderID: id } = config.order;
  await server.spoil({ match: 'orders/updategoods', action: 'drop', after: true, times: 1 });
  for (const typed of [
    { goods_num: 4, remark: '装内开纱' },
    { goods_num: 1, remark: '装外开纱' },
  ]) {
    alerts.length = 0;
    Object.assign(config.order.rec, typed);
    logics.project.invalidateSave();
    await run(new ProjectSaveCommand(config.project.data!));
  }
  const { extend_order_goods: lines } = (await server.call('platform orders/getone', { id })).datas as JsonMap;
  expect([alerts, lines]).toMatchObject([[], [{ goods_num: 1, remark: '装外开纱' }, {}]]);
});

test('a plan is about as many windows as were ordered, also when its order comes late', async () => {
  const { orderID: orderid, recID: rec_id } = session.config.order;
  const { id: planid } = session.config.project.data!;
  await server.call('platform orders/updategoods', { orderid, rec_id, planid, num: 3 });
  session = await server.start({ plan_id: planid });
  expect(session.config.project.data!.count).toBe(3);
  const { config, logics } = session;
  for (const line of [...config.order.data!.goodsList].reverse()) await logics.orderMain.openLine(line);
  expect(config.project.data!).toMatchObject({ id: planid, count: 3 });

  await server.spoil({ match: 'orders/getone', action: 'drop' });
  session = await server.start({ plan_id: planid });
  await server.spoil();
  session.logics.project.invalidateDesign();
  await run(new ProjectSaveCommand(session.config.project.data!));
  expect([session.config.project.data!.count, ...(await figures())]).toEqual([3, '7669.60', 3, 1]);
});

test('an order with a window that has grown since it was priced isn’t placed', async () => {
  const { config } = session;
  const { orderID: editid } = config.order;
  const plan = config.project.data!;
  edit(new VertexChangeCommand(plan.mainFrame!, 'x', 3000));
  await server.spoil({ match: 'sysoffer/list', action: 'drop' }); // its check can't be done
  await run(new ProjectSaveCommand(plan));
  await server.spoil();
  for (const staten of [2, 3]) await server.call('platform orders/upedit', { editid, staten });
  const place = async () => (await server.call('platform orders/upedit', { editid, staten: 4 })).datas;
  expect(await place()).toEqual({ error: expect.stringContaining('还没有验证') });
  await run(new ProjectSaveCommand(plan));
  expect(await place()).toBe('订单状态更新成功');
});

test('an order with a window that can’t be made says so, and isn’t placed', async () => {
  const { config, logics, prompts } = session;
  const { data, orderID: editid } = config.order;
  const plan = config.project.data!;
  for (const glass of plan.partsOf('glass')) glass.glass = null;
  plan.price = new PriceData({ items: [{ isCustom: true, label: '安装', price: 50, amount: 50 }] });
  logics.project.invalidateDesign();
  await run(new ProjectSaveCommand(plan));
  expect(prompts.at(-1)).toBe('方案保存成功！验算未通过，没有报价。');
  expect(await figures()).toEqual(['1917.40', 1, 1]);
  const answers = [];
  for (const staten of [2, 3, 4]) answers.push((await server.call('platform orders/upedit', { editid, staten })).datas);
  expect(answers.at(-1)).toEqual({ error: `子订单 ${data!.goodsList[0]!.goods_sn} 验算未通过，请修改方案后再下单` });
});

test.each(['delete_goods', 'delete'])(
  'a plan whose order somebody else has changed (%s) stands by itself',
  async (call) => {
    const { alerts, config, logics } = session;
    const { order } = config;
    await server.call(`platform orders/${call}`, { id: call === 'delete' ? order.orderID : order.recID });
    logics.property.changeCount(3);
    await run(new ProjectSaveCommand(config.project.data!));
    const { count, needSave } = config.project.data!;
    expect([alerts.at(-1)!.msg, count, needSave, order.placable]).toEqual([
      expect.stringMatching(/方案已保存，但不在订单 D\d+ 中/),
      3,
      false,
      true,
    ]);
  },
);

test('an address of an order that is gone, or another store’s, opens the editor without one', async () => {
  const { alerts, config } = await server.start({ orderid: '404404' });
  expect([config.order.orderID, config.order.placable]).toEqual(['', true]);
  expect(alerts.map(({ msg }) => msg)).toEqual(['订单不存在，新的方案不属于任何订单！']);
});
