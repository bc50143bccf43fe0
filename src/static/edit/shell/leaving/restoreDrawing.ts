import { parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { type KeptPlan, localIdOf } from '@edit/workflow/kept/KeptPlanTable';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { isOpenElsewhere } from '@edit/workflow/kept/openElsewhere';

/**
 * Opens what was drawn and not saved when its page went away: first what this window had, since a browser opens all of them
 * again, then the latest. Who comes for something else finds it in the list of plans.
 */
export async function restoreDrawing(): Promise<void> {
  const { brand, order, project } = DWConfig.instance;
  const { project: plans, toolBar } = ReferLogics.instance;
  const { ownPlan } = StorageUtil;
  const isOwn = (plan: KeptPlan): boolean => localIdOf(plan) === ownPlan;
  const isMeant = ({ file, isWanted }: KeptPlan): boolean =>
    !isWanted && (!order.orderID || parseMap(file.record)?.order_id === order.orderID);
  const left = (await LocalPlanUtil.list()).filter(isMeant);
  toolBar.updateState(); // which says how many plans are here
  left.sort((a, b) => Number(isOwn(b)) - Number(isOwn(a)));
  const isFree = (): boolean => !brand.brandID && !project.data?.id && (project.data?.empty ?? true);
  for (const plan of left) {
    if (!isFree()) return;
    if (!(await isOpenElsewhere(localIdOf(plan)))) return plans.openKept(plan);
  }
}
