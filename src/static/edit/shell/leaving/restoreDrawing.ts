import { parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { isOpenElsewhere } from '@edit/workflow/kept/openElsewhere';
import { type KeptPlan, localIdOf } from '@shared/plans/KeptPlanTable';

/** A reload, or a browser that opens its windows again: each finds what it had. */
function hasComeBack(): boolean {
  const [visit] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return visit !== undefined && visit.type !== 'navigate';
}

/**
 * Opens what was drawn and not saved when its page went away: what this window had, or in a new one the latest that no other
 * has. Who comes for something else finds it in the list of plans.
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
  toolBar.updateState(); // which says how many plans are here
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
