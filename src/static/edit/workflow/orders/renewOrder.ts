import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { takePeople, unsavedPeople } from '../people';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';

/**
 * Loads the open order anew: what others have changed since it was opened is taken over, but for what was typed here. So
 * nothing else is written over when the plan's line is saved.
 * @returns whether it still has the line; null without an answer
 */
export async function renewOrder(plan: ProjectData): Promise<boolean | null> {
  const { order } = DWConfig.instance;
  const { rec, recID } = order;
  const people = unsavedPeople();
  const load = new OrderLoadDataCommand(order.orderID);
  await runLoads([load], { unasked: true });
  if (!load.success) return load.lost ? null : false;
  if (order.recID !== recID) {
    assign(order, { rec, recID });
    return false;
  }
  takePeople(people);
  assign(order.rec, rec.unsaved);
  order.orderType = order.orderTypes.find(({ id }) => id === order.rec.order_type) ?? order.orderType;
  if (recID) plan.takeCount(order.rec.goods_num); // else the plan isn't in the order yet
  return true;
}
