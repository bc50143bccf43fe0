import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { takePeople, unsavedPeople } from '../people';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';

/**
 * Loads the open order anew, with what others have changed since it was opened. What was typed here stays, and is all
 * that is written when the plan's line is saved.
 * @returns whether it still has the line, if the plan had one; null without an answer
 */
export async function renewOrder(plan: ProjectData): Promise<boolean | null> {
  const { order } = DWConfig.instance;
  const { rec, recID } = order;
  const [people, line] = [unsavedPeople(), rec.unsaved];
  const load = new OrderLoadDataCommand(order.orderID);
  await runLoads([load], { unasked: true });
  if (!load.success) return load.lost ? null : false;
  takePeople(people);
  if (recID && !order.recID) {
    assign(order, { rec, recID });
    return false;
  }
  assign(order.rec, line);
  ReferViews.instance.orderMain?.setData(order.data); // with what was typed
  if (order.recID) plan.takeLine(order.rec); // else the plan isn't in the order yet
  return true;
}
