import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';

// An order gets a copy of the plan. The plan itself stays in the lists as it was, and can be ordered again.

/** @param record what the server says of the plan by now, as far as it does */
export function takeCopies(plan: ProjectData, { copies_sn }: JsonMap): void {
  if (Array.isArray(copies_sn)) plan.copiesSN = copies_sn as string[];
}

/** Says which orders don't get changes to the plan; empty when it belongs to an order, or was never ordered. */
export function copiesOf({ copiesSN }: ProjectData): string {
  const isDraft = DWConfig.instance.order.placable && copiesSN.length > 0;
  return isDraft ? `该方案已下单，修改不会用于订单 ${copiesSN.join('、')}！` : '';
}

export function tellCopies(plan: ProjectData): void {
  const text = copiesOf(plan);
  if (text) CVPrompt.show(text);
}

/** Asks whether to order a plan again that is in an order already. */
export async function mayRepeat({ copiesSN }: ProjectData): Promise<boolean> {
  return !copiesSN.length || CVAlert.ask(`该方案已在订单 ${copiesSN.join('、')} 中，是否再次下单？`);
}
