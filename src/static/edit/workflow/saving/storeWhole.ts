import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { assign } from '@edit/framework/records/assign';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';

/**
 * Stores a copy of a plan that has hosts. The copy has none: its size, check, price and pictures are those of all
 * frames.
 * @param store sets `saveSuccess` of the plan; without success it gets its hosts back
 */
export async function storeWhole(plan: ProjectData, store: () => Promise<void>): Promise<void> {
  const { hostIDs, price, priceForStore, totalPrice } = plan;
  setHosts(plan, []);
  try {
    await store();
  } finally {
    if (!plan.saveSuccess) {
      setHosts(plan, hostIDs);
      assign(plan, { hasHostIDs: true, price, priceForStore, totalPrice });
    }
  }
}

function setHosts(plan: ProjectData, hostIDs: readonly string[]): void {
  const { part, pocket, project } = ReferLogics.instance;
  assign(plan, { hostIDs, hasHostIDs: hostIDs.length > 0, cuts: null });
  part.partDisable(plan.hosts);
  ProjectUtil.calculateSize(plan);
  pocket.update();
  project.invalidateValidate();
}
