/*
 * Checks what the holders of the current plan and of its order allow: setting a plan as the
 * current one sends a printable message, and the order's two flags follow its orderID.
 */
import { planSession } from '@tests/fixtures/plans';
import { HolderOrderData } from '@edit/document/plan/HolderOrderData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { EventBus } from '@edit/framework/messages/EventBus';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { expect, test, vi } from 'vitest';

test('only a saved and validated plan can be printed', () => {
  planSession();
  const told = vi.fn();
  const subscription = EventBus.on('printable', told);
  const { project } = DWConfig.instance;
  const saved = Object.assign(new ProjectData({ id: '7' }), { needValidate: false });
  // No id, an id with validation done, an id still to be validated: only the second may be
  // printed.
  for (const plan of [new ProjectData(), saved, new ProjectData({ id: '8' })]) project.data = plan;
  subscription.destory();
  expect(told.mock.calls).toEqual([[false], [true], [false]]);
});

test('a plan can be placed as long as it is bound to no order', () => {
  const order = new HolderOrderData();
  expect([order.placable, order.printable, order.rec.goods_num]).toEqual([true, false, 1]);
  order.orderID = '9';
  expect([order.placable, order.printable]).toEqual([false, true]);
  // An id of blanks counts as no order.
  order.orderID = '  ';
  expect([order.placable, order.printable]).toEqual([true, false]);
});
