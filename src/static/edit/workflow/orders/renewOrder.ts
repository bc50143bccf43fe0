import type { OrderPeople } from '@edit/catalog/business/OrderData';
import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { HolderOrderData } from '@edit/document/plan/HolderOrderData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { peopleNow, takePeople, unsavedPeople } from '../people';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';
import { tellReplaced } from './tellReplaced';

/** Of the order and its current line, as the server has told them. */
const valuesOf = ({ data, rec }: HolderOrderData) => ({
  ...data?.people?.customer,
  ...data?.people?.dealer,
  ...pick(new OrderGoodsData(rec.raw), 'goods_num', 'remark', 'install'),
});

/** What was typed for the open order, and of the line that is open. */
interface Typed extends OrderPeople {
  readonly line: OrderGoodsData['unsaved'];
}

/** What the order of a plan was told without an answer. It may stand there by now, and then nobody else wrote it. */
const unanswered = new WeakMap<ProjectData, readonly Typed[]>();

/** The open order is about to be told what was typed, or has answered. */
export function noteTyped(plan: ProjectData, isAnswered: boolean): void {
  const typed = { ...unsavedPeople(), line: DWConfig.instance.order.rec.unsaved };
  if (isAnswered) unanswered.delete(plan);
  else unanswered.set(plan, [...(unanswered.get(plan) ?? []), typed]);
}

/** What stands now in each field that was typed in: also what was taken back since it was sent. */
const typedOf = <T extends object>(values: T, ...typed: readonly Partial<T>[]): Partial<T> =>
  pick(values, ...(Object.keys(Object.assign({}, ...typed)) as (keyof T)[]));

function typedPeople(sent: readonly OrderPeople[]): OrderPeople {
  const { customer, dealer } = peopleNow();
  const all = [unsavedPeople(), ...sent];
  return {
    customer: typedOf(customer, ...all.map((typed) => typed.customer)),
    dealer: typedOf(dealer, ...all.map((typed) => typed.dealer)),
  };
}

/**
 * Loads the open order anew: what others have changed since it was opened is taken over, but for what was typed here. So
 * nothing else is written over when the plan's line is saved.
 * @returns whether it still has the line, if the plan had one; null without an answer
 */
export async function renewOrder(plan: ProjectData): Promise<boolean | null> {
  const { order } = DWConfig.instance;
  const { rec, recID } = order;
  const sent = unanswered.get(plan) ?? [];
  const people = typedPeople(sent);
  const known = valuesOf(order);
  const load = new OrderLoadDataCommand(order.orderID);
  await runLoads([load], { unasked: true });
  if (!load.success) return load.lost ? null : false;
  takePeople(people);
  if (recID && !order.recID) {
    assign(order, { rec, recID });
    return false;
  }
  const line = typedOf<OrderGoodsData['unsaved']>(rec, rec.unsaved, ...sent.map((typed) => typed.line));
  const isSameLine = order.recID === recID; // what stands in one that was made without an answer was typed here, too
  const own = [known, ...sent.map((typed) => ({ ...typed.customer, ...typed.dealer, ...typed.line }))];
  tellReplaced('订单', own, { ...people.customer, ...people.dealer, ...(isSameLine && line) }, valuesOf(order));
  assign(order.rec, line);
  ReferViews.instance.orderMain?.setData(order.data); // with what was typed
  if (order.recID) plan.takeLine(order.rec); // else the plan isn't in the order yet
  return true;
}
