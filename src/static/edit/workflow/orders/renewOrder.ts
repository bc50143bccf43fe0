import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { HolderOrderData } from '@edit/document/plan/HolderOrderData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { takePeople, unsavedPeople } from '../people';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';
import { tellReplaced } from './tellReplaced';

/** Of the order and its current line, as the server has told them. */
const valuesOf = ({ data, rec }: HolderOrderData) => ({
  ...data?.people?.customer,
  ...data?.people?.dealer,
  ...pick(new OrderGoodsData(rec.raw), 'goods_num', 'remark', 'install'),
});

/** What was typed for the order of a plan so far. It may have arrived without an answer. */
const typedBefore = new WeakMap<ProjectData, readonly JsonMap[]>();

/** Without what takes the place of the user's own, earlier texts. */
function withoutOwn(plan: ProjectData, typed: JsonMap, now: JsonMap): JsonMap {
  const before = typedBefore.get(plan) ?? [];
  typedBefore.set(plan, [...before, typed]);
  return Object.fromEntries(Object.entries(typed).filter(([key]) => !before.some((own) => own[key] === now[key])));
}

/**
 * Loads the open order anew: what others have changed since it was opened is taken over, but for what was typed here. So
 * nothing else is written over when the plan's line is saved.
 * @returns whether it still has the line, if the plan had one; null without an answer
 */
export async function renewOrder(plan: ProjectData): Promise<boolean | null> {
  const { order } = DWConfig.instance;
  const { rec, recID } = order;
  const people = unsavedPeople();
  const known = valuesOf(order);
  const load = new OrderLoadDataCommand(order.orderID);
  await runLoads([load], { unasked: true });
  if (!load.success) return load.lost ? null : false;
  takePeople(people);
  if (recID && !order.recID) {
    assign(order, { rec, recID });
    return false;
  }
  const line = order.recID === recID && rec.unsaved; // what stands in one that was made without an answer was typed here, too
  const now = valuesOf(order);
  tellReplaced('订单', known, withoutOwn(plan, { ...people.customer, ...people.dealer, ...line }, now), now);
  assign(order.rec, rec.unsaved);
  if (order.recID) plan.takeLine(order.rec); // else the plan isn't in the order yet
  return true;
}
