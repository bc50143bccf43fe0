import { OrderData } from '@edit/catalog/business/OrderData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { runLoads } from '@edit/server/runLoads';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { planValues } from '@tests/fixtures/edits';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { beforeEach, expect, test, vi } from 'vitest';
import { productLoads } from '../server/productLoads';
import { storeWindow } from './planStore';

const server = EditorServer.forTests();
const BUYER = { buyer_name: '林晓', buyer_phone: '13000000155' };
const DETAILS = { num: 1, projectName: '', orderTypeID: '21', pro_type: '20', remark: '' };

/** The owner's plan, as it is for every test. */
let id: string;
beforeEach(async () => {
  await server.signIn('demo');
  ({ id } = await storeWindow(server));
});

const settled = ({ presenter }: Session): Promise<void> => until(() => expect(presenter.executing).toBe(false));
const ask = async (call: string, fields: Record<string, string>): Promise<JsonMap> =>
  (await server.call(`platform ${call}`, fields)).datas as JsonMap;

/** @param states through which the order goes */
async function order(...states: string[]): Promise<JsonMap> {
  const { orderid } = await ask('orders/addo', { planid: id, saveAs: '0', num: '1', ...BUYER });
  for (const staten of states) await ask('orders/upedit', { editid: String(orderid), staten });
  return ask('orders/getone', { id: String(orderid) });
}

/** Everything that would change the plan is refused with the same words, and nothing is sent. */
async function expectLocked(session: Session, reason: string): Promise<void> {
  const { config, logics, presenter, prompts } = session;
  const plan: ProjectData = config.project.data!;
  const before = planValues().parts;
  const product = plan.frames[0]!.product!;
  await runLoads(productLoads(product));
  const [scheme] = product.frames!;
  await server.seen();
  prompts.length = 0;
  const tries = [
    () => logics.navigator.navigate(scheme!),
    () => presenter.execute(new FrameAddCommand(scheme!, plan.frames[0]!, 2)),
    () => presenter.execute(new FrameDelCommand(plan.frames[0]!)),
    () => logics.price.addPriceItem(),
    () => logics.price.displayDiscount(true, 's4'),
    () => logics.project.save(),
  ];
  for (const attempt of tries) attempt();
  expect(prompts).toEqual(tries.map(() => reason));
  expect([planValues().parts, presenter.undoable, plan.needSave]).toEqual([before, false, false]);
  expect(await server.seen()).toEqual([]);
}

test('a plan that is being made takes no edit, and says once why', async () => {
  await order('2', '3', '4');
  const session = await server.start({ plan_id: id });
  expect([session.prompts.at(-1), session.alerts]).toEqual(['已下单，不能修改', []]);
  await expectLocked(session, '已下单，不能修改');
  // It can be checked again, which leaves nothing to be saved.
  session.logics.project.invalidateValidate();
  session.logics.toolBar.validate();
  await settled(session);
  const { needSave, passValidate } = session.config.project.data!;
  expect([passValidate, needSave, session.logics.project.work.isUnsaved]).toEqual([1, false, false]);
});

test('the plan of somebody else’s order is told to be theirs when it is opened, and can be copied', async () => {
  const { order_id, order_sn } = await order();
  await server.signIn('clerk');
  const session = await server.start({ plan_id: id });
  const lock = `订单 ${String(order_sn)} 由林演示负责，不能修改`;
  expect([session.prompts.at(-1), session.alerts]).toEqual([lock, []]);
  await expectLocked(session, lock);

  session.logics.project.saveAs();
  session.config.project.data!.label = '副本';
  session.config.customer.data!.projectAddress = '东岸路8号';
  session.logics.project.submit();
  await settled(session);
  const copy = session.config.project.data!;
  expect([copy.id === id, copy.label, copy.editable, session.config.order.placable]).toEqual([
    false,
    '副本',
    true,
    true,
  ]);
  expect((await ask('userplan/getone', { id: copy.id })).project_address).toBe('东岸路8号');

  // Nor does it join that order: no plan is stored for its customer first.
  await server.seen();
  const { orderManager } = session.logics;
  const state = vi.spyOn(orderManager, 'switchState');
  await orderManager.bindToOrder(new OrderData(await ask('orders/getone', { id: String(order_id) })));
  expect(state.mock.calls).toEqual([['failure', lock]]);
  expect((await server.seen()).map(({ name }) => name)).toEqual(['platform orders/getone']);
});

test('a colleague’s plan is ordered as a copy, which the editor goes on with', async () => {
  await server.signIn('clerk');
  const session = await server.start({ plan_id: id });
  expect(session.prompts.at(-1)).toBe('方案由林演示设计，不能修改');
  Object.assign(session.config.customer.data!, { label: '林晓', tel: '13000000155' });
  await session.logics.order.submitOrder(DETAILS);
  await settled(session);
  const { order: placed, project } = session.config;
  const { extend_order_goods: lines } = await ask('orders/getone', { id: placed.orderID });
  expect(lines).toMatchObject([{ plan_id: project.data!.id }]);
  expect([project.data!.id === id, project.data!.editable]).toEqual([false, true]);
});

test('what was drawn until the order was placed elsewhere can be copied', async () => {
  const { order_id } = await order();
  const session = await server.start({ plan_id: id });
  const { alerts, config, logics } = session;
  config.project.data!.install = '二楼';
  logics.project.invalidateSave();
  for (const staten of ['2', '3', '4']) await ask('orders/upedit', { editid: String(order_id), staten });
  logics.project.save();
  await settled(session);
  const { buttons, msg } = alerts.at(-1)!;
  expect([msg, buttons![0]!.label]).toEqual([expect.stringContaining('已下单'), '另存']);
  buttons![0]!.callback!();
  logics.project.submit();
  await settled(session);
  expect([config.project.data!.id === id, config.project.data!.install]).toEqual([false, '二楼']);
  expect((await ask('userplan/getone', { id })).install ?? '').toBe('');
});
