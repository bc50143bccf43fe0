import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { takeCopies } from '../orders/copies';
import { PlanRecordCommand } from './PlanRecordCommand';

/**
 * Opens an unchanged plan anew when it was stored or ordered elsewhere since it was opened here: the server would go on
 * with its newest state, which the user has to see first.
 * @param leaveOrder closes the form of a new order
 * @returns whether it was so, or the user has gone to another plan meanwhile; null when the server doesn't tell
 */
export async function tellStoredAnew(plan: ProjectData, leaveOrder?: () => void): Promise<boolean | null> {
  if (!plan.edit_time) return false; // a copy that was made for the user
  const load = new PlanRecordCommand(plan);
  await runLoads([load], { unasked: true });
  if (plan !== DWConfig.instance.project.data) return true;
  if (!load.success) return null;
  takeCopies(plan, load.record);
  const { edit_name, edit_time, order_id, order_sn } = load.record;
  const isOrdered = leaveOrder !== undefined && Number(order_id) > 0;
  if (!isOrdered) {
    if (Number(edit_time ?? 0) <= Number(plan.edit_time)) return false;
    if (plan.unanswered.own) return null; // it may be the user's own save
  }
  ReferLogics.instance.project.openStored(plan.id, () => leaveOrder?.()); // something may have been drawn meanwhile
  const changed =
    !edit_name || edit_name === plan.user_name ? '该方案已在别处修改' : `${String(edit_name)} 已修改该方案`;
  CVPrompt.show(`${isOrdered ? `该方案已在订单 ${String(order_sn)} 中` : changed}，现在显示的是最新的方案！`);
  return true;
}
