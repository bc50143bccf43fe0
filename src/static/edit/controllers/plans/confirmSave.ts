import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Asks before a save that may be a mistake. */
export function confirmSave(plan: ProjectData, go: () => void): void {
  confirmReplaced(plan, () => confirmUnfilled(plan, go));
}

/** Asks before saving a plan with unfilled openings, and refuses to save an empty one over a window. */
export function confirmUnfilled(plan: ProjectData, go: () => void): void {
  if (plan.id && plan.empty) return void CVPrompt.show('方案内容为空！');
  if (!plan.needValidate || !plan.areaEmpty) return go();
  const yes = { label: '是', callback: go };
  CVAlert.show('安全警告', '有分隔未填充扇，请确定设计方案，是否继续？', null, yes, { label: '否', callback: null });
}

/** Asks before another window overwrites the stored one: the user may have forgotten which plan they cleared. */
function confirmReplaced(plan: ProjectData, go: () => void): void {
  const { orderMain, project } = ReferLogics.instance;
  if (!project.work.isReplaced || plan.empty) return go();
  const { label, user } = plan;
  const question = `保存将覆盖方案“${label}”${user && `（${user}）`}的原有设计，是否继续？`;
  const apart = DWConfig.instance.order.recID
    ? { label: '新建子订单', callback: () => void orderMain.addWindow() }
    : { label: '另存', callback: () => project.saveAs() };
  CVAlert.show('提示', question, null, { label: '覆盖', callback: go }, apart, { label: '取消', callback: null });
}
