import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { PlanRecordCommand } from '../saving/PlanRecordCommand';

// An order that is placed here works by a copy of its plan. That one stays in the lists as it was, and can be ordered again.

/** @param record what the server says of the plan by now, as far as it does */
export function takeCopies(plan: ProjectData, { copies_id, copies_sn, others_sn = [] }: JsonMap): void {
  if (!Array.isArray(copies_id) || !Array.isArray(copies_sn)) return;
  plan.copiesID = copies_id as string[];
  plan.copiesSN = copies_sn as string[];
  plan.othersSN = others_sn as string[];
}

/** Somebody may have ordered the plan since it was opened. */
export async function renewCopies(plan: ProjectData): Promise<void> {
  const load = new PlanRecordCommand(plan);
  await runLoads([load], { unasked: true });
  if (load.success) takeCopies(plan, load.record);
}

/** What the user has read of a plan. */
const told = new WeakMap<ProjectData, string>();

/** Whoever takes the plan for the order's own window would correct it, and get the one that was ordered. */
export function tellCopies(plan: ProjectData): void {
  const orders = plan.copiesSN.join('、');
  if (!orders || !DWConfig.instance.order.placable || told.get(plan) === orders) return;
  told.set(plan, orders);
  const open = (): void => ReferLogics.instance.project.openStored(plan.copiesID.at(-1)!, () => {});
  const question = `该方案已下单，修改不会用于订单 ${orders}。是否打开订单中的方案？`;
  CVAlert.show('提示', question, null, { label: '是', callback: open }, { label: '否', callback: null });
}

/** What the user means to order again. */
let repeated = '';

/**
 * @param isFirst nobody was asked yet for this order
 * @returns whether the plan is in no order that the user doesn't mean to repeat
 */
export async function mayRepeat(plan: ProjectData, isFirst = false): Promise<boolean> {
  const orders = [...plan.copiesSN, ...plan.othersSN].join('、');
  if (isFirst) repeated = '';
  if (!orders || orders === repeated) return true;
  const isMeant = await CVAlert.ask(`该方案已在订单 ${orders} 中，是否再次下单？`);
  if (isMeant) repeated = orders;
  return isMeant;
}
