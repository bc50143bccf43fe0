import { expect, test } from 'vitest';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import { until } from '@tests/fixtures/until';
import { storeWindow } from './planStore';

const server = EditorServer.forTests();
const recordOf = async (call: string, id: string): Promise<JsonMap> =>
  (await server.call(`platform ${call}/getone`, { id })).datas as JsonMap;
const widen = (width: number): void =>
  void edit(new VertexChangeCommand(DWConfig.instance.project.data!.frames[0]!, 'x', width));

test('what a colleague has changed on the card of a plan stays when its drawing is saved', async () => {
  const { id } = await storeWindow(server);
  await server.call('platform userplan/updatePlans', { id, customername: '林晓', customertel: '13000000155' });
  const { alerts, config } = await server.start({ plan_id: id });
  const plan = config.project.data!;
  await server.call('platform userplan/updatePlans', { id, planname: '书房', customertel: '13000000166' });
  config.customer.data!.projectAddress = '滨湖路12号';
  widen(1510);
  await run(new ProjectSaveCommand(plan));

  expect([alerts, plan.saveSuccess, plan.needSave]).toEqual([[], true, false]);
  const card = { planname: '书房', customername: '林晓', customertel: '13000000166', project_address: '滨湖路12号' };
  expect(await recordOf('userplan', id)).toMatchObject({ ...card, plan_l: 1510 });
});

test.each([
  ['a colleague has changed the order, and the plan was drawn on here', 0, '', [3, '阳台', 1510]],
  ['both have drawn, and one has to choose', 1530, '', [1, '', 1530]],
  ['who draws on two devices has to choose, also when a save of one never arrived', 1530, 'lost', [1, '', 1530]],
])('%s', async (_case, theirs, own, stored) => {
  const { id } = await storeWindow(server);
  const { datas } = await server.call('platform orders/batchOrder', { id, buyer_name: '林晓', order_type: 21 });
  const orderid = String(datas);
  const save = (): Promise<unknown> => run(new ProjectSaveCommand(DWConfig.instance.project.data!));
  await server.start({ plan_id: id });
  await save();
  const opened = await recordOf('userplan', id);
  if (theirs) widen(theirs);
  await save();

  const { alerts, config, logics } = await server.start({ plan_id: id });
  const plan = config.project.data!;
  plan.edit_time = String(opened.edit_time); // it was opened before that
  plan.unanswered = { own, copy: '' };
  widen(1510);
  logics.property.changeCount(3);
  config.order.rec.remark = '阳台';
  logics.project.invalidateSave();
  const saving = save();
  const isAsked = theirs > 0;
  if (isAsked) {
    await expect.poll(() => alerts[0]?.msg).toContain('已修改并保存了该方案');
    alerts[0]!.buttons!.at(-1)!.callback!();
  }
  await saving;

  const [line] = (await recordOf('orders', orderid)).extend_order_goods as JsonMap[];
  const { plan_l } = await recordOf('userplan', id);
  expect([line!.goods_num, line!.remark, plan_l]).toEqual(stored);
  expect([alerts.length, plan.saveSuccess]).toEqual([Number(isAsked), !isAsked]);
});

test('an order that was made of an open plan elsewhere follows its saves, and nobody makes another one', async () => {
  const { id } = await storeWindow(server);
  const { config, logics, prompts } = await server.start({ plan_id: id });
  const plan = config.project.data!;
  const fields = { id, buyer_name: '林晓', buyer_phone: '13000000155', addr_info: '滨湖路1号', order_type: 21 };
  const { datas } = await server.call('platform orders/batchOrder', fields);
  widen(1510);
  logics.property.changeCount(3);
  config.customer.data!.projectAddress = '滨湖路12号';
  await run(new ProjectSaveCommand(plan));
  const { extend_order_common: common, extend_order_goods: lines, order_sn } = await recordOf('orders', String(datas));
  expect(lines).toMatchObject([{ plan_id: id, goods_l: 1510, goods_num: 3 }]);
  expect(common).toMatchObject({ street: '滨湖路12号' });
  const isInOrder = [config.order.orderID, plan.saveSuccess, plan.needSave, plan.count];
  expect(isInOrder).toEqual([String(datas), true, false, 3]);
  expect(prompts).toContain(`该方案已在订单 ${order_sn} 中，订单已按保存的方案更新！`);
});

test('a plan whose order was deleted elsewhere, and made anew, is saved into the new one', async () => {
  const { id } = await storeWindow(server);
  const fields = { id, buyer_name: '林晓', buyer_phone: '13000000155', addr_info: '滨湖路1号', order_type: 21 };
  const order = async (): Promise<string> => String((await server.call('platform orders/batchOrder', fields)).datas);
  const first = await order();
  const { config, logics, prompts } = await server.start({ plan_id: id });
  const plan = config.project.data!;
  await server.call('platform orders/delete', { id: first });
  const second = await order();
  widen(1510);
  logics.property.changeCount(3);
  await run(new ProjectSaveCommand(plan));
  const { extend_order_goods: lines, order_sn } = await recordOf('orders', second);
  expect(lines).toMatchObject([{ plan_id: id, goods_l: 1510, goods_num: 3 }]);
  expect([config.order.orderID, plan.saveSuccess, plan.needSave, plan.count]).toEqual([second, true, false, 3]);
  expect(prompts.at(-1)).toBe(`该方案已在订单 ${order_sn} 中，订单已按保存的方案更新！`);
});

test('what was typed of a plan that this device had kept stays beside what a colleague has changed', async () => {
  const { id } = await storeWindow(server);
  await server.call('platform userplan/updatePlans', { id, customername: '林晓', customertel: '13000000155' });
  const first = await server.start({ plan_id: id });
  first.config.customer.data!.projectAddress = '滨湖路12号';
  first.logics.project.invalidateSave();
  await LocalPlanUtil.keep(first.config.project.data!);
  await server.call('platform userplan/updatePlans', { id, customertel: '13000000166' });
  const { alerts, logics, presenter } = await server.start();
  await logics.project.openKept((await LocalPlanUtil.list())[0]!);
  await until(() => expect(presenter.executing).toBe(false));
  await run(new ProjectSaveCommand(DWConfig.instance.project.data!));
  const card = { customername: '林晓', customertel: '13000000166', project_address: '滨湖路12号' };
  expect([alerts, await recordOf('userplan', id)]).toMatchObject([[], card]);
});
