import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { PlanRecordCommand } from './PlanRecordCommand';

/**
 * What a server does with a plan by its id it does with the plan as it was stored last. Where a colleague has done that
 * since an unchanged plan was opened here, the user is told, and can go on with theirs.
 * @param close leaves what the plan was asked for
 * @returns whether it was so, or the user has gone to another plan meanwhile; null when nobody can say
 */
export async function tellStoredAnew(plan: ProjectData, close = (): void => {}): Promise<boolean | null> {
  if (!plan.edit_time) return false; // a copy that was made for the user
  const load = new PlanRecordCommand(plan);
  await runLoads([load], { unasked: true });
  if (plan !== DWConfig.instance.project.data) return true;
  if (!load.success) return null;
  const { edit_name, edit_time } = load.record;
  if (Number(edit_time ?? 0) <= Number(plan.edit_time)) return false;
  const open = (): void => ReferLogics.instance.project.openStored(plan.id, close); // something may have been drawn meanwhile
  const who = edit_name ? `${String(edit_name)} ` : '';
  const question = `${who}已修改并保存了该方案，请打开最新的方案，核对后再继续！`;
  CVAlert.show('提示', question, null, { label: '打开', callback: open }, { label: '取消', callback: null });
  return true;
}
