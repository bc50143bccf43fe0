import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { takeCopies } from '../orders/copies';
import { PlanRecordCommand } from './PlanRecordCommand';

/**
 * What a server does with a plan by its id it does with the plan as it was stored last. Where a colleague has done that
 * since an unchanged plan was opened here, the user is told, and can go on with theirs.
 * @param leaveOrder closes the form of a new order, for which nobody wants a window that was ordered meanwhile
 * @returns whether it was so, or the user has gone to another plan meanwhile; null when nobody can say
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
  const { project } = ReferLogics.instance;
  const open = (): void => project.openStored(plan.id, () => leaveOrder?.()); // something may have been drawn meanwhile
  const who = edit_name ? `${String(edit_name)} ` : '';
  const news = isOrdered ? `该方案已在订单 ${String(order_sn)} 中` : `${who}已修改并保存了该方案`;
  const question = `${news}，请打开最新的方案，核对后再继续！`;
  CVAlert.show('提示', question, null, { label: '打开', callback: open }, { label: '取消', callback: null });
  return true;
}
