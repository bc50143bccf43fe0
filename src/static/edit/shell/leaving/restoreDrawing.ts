import { parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { isOpenElsewhere } from '@edit/workflow/kept/openElsewhere';
import { type KeptPlan, localIdOf } from '@shared/plans/KeptPlanTable';

/** Whether the page was reloaded, or reopened with the browser's windows. Each window then has its own drawing. */
function hasComeBack(): boolean {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return visit !== undefined && visit.type !== 'navigate';
}

/**
 * Opens unsaved work that its page left behind: that of this window or, in a new one, the latest that no other window
 * has. If the page was opened for something else, the work stays in the list of plans.
 */
export async function restoreDrawing(): Promise<void> {
  const { brand, order, project } = DWConfig.instance;
  const { modeling, project: plans, toolBar } = ReferLogics.instance;
  const { ownPlan } = StorageUtil;
  const isOwn = (plan: KeptPlan): boolean => localIdOf(plan) === ownPlan;
  const isOfOrder = ({ file }: KeptPlan): boolean => parseMap(file.record)?.order_id === order.orderID;
  const isMeant = (plan: KeptPlan): boolean =>
    !plan.isWanted && (!order.orderID || isOfOrder(plan)) && (isOwn(plan) || !hasComeBack());
  const left = (await LocalPlanUtil.list()).filter(isMeant);
  toolBar.updateState(); // it shows how many plans the device has
  left.sort((a, b) => Number(isOwn(b)) - Number(isOwn(a)));
  const isFree = (): boolean => !brand.brandID && !project.data?.id && (project.data?.empty ?? true);
  for (const plan of left) {
    const isTaken = await isOpenElsewhere(localIdOf(plan));
    if (!isFree()) return;
    if (isTaken) continue;
    modeling.displayView(false); // a session begins with the library
    return plans.open(plan.file, { local: true, isDraft: true });
  }
}
