import { isCalledAfter, isForOtherPlace } from '@edit/catalog/business/isPassedOn';
import { PlanType } from '@edit/codes/PlanType';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { firstBuyer, textsOf } from '../people';
import { ProjectSaveCommand } from './ProjectSaveCommand';
import { inheritedOf, tellInherited } from './tellInherited';

/**
 * Whether the open plan goes into an order as one of its own: what was drawn for somebody else, or before another window was
 * begun in its place, stays as it was stored. A colleague's plan is copied by the server.
 */
export const goesApart = (plan: ProjectData, isForAnother: boolean): boolean =>
  Boolean(plan.id) && !ProjectUtil.retrieveLock() && (isForAnother || ReferLogics.instance.project.isReplaced);

/**
 * The open plan goes on as one of its own, for an order of somebody else or for another place. What it was made from stays
 * as it was stored.
 */
export async function saveApart(plan: ProjectData): Promise<void> {
  const [first, next] = [textsOf(firstBuyer()), textsOf(DWConfig.instance.customer.data)];
  const before = pick(plan, 'copiedFrom', 'holeList', 'install', 'parentId', 'planType');
  const { isReplaced } = ReferLogics.instance.project;
  const copiedFrom = isReplaced ? '' : plan.id; // else it has nothing of that one
  assign(plan, { copiedFrom, parentId: '', planType: PlanType.ALONE, ...(isReplaced && placeOf(plan)) });
  await runLoads([new ProjectSaveCommand(plan, { saveAs: true, isOrdered: true, tip: false })]);
  if (!plan.saveSuccess) return void assign(plan, before);
  plan.yun3d_id = '';
  if (!isForOtherPlace(first, next)) return;
  const name = isCalledAfter(plan.label, first, next) ? [`方案名称“${plan.label}”`] : [];
  tellInherited([...name, ...(isReplaced ? [] : inheritedOf(plan))]);
}

/** What was said of the opening since the plan was stored is about the window that was begun in its place. */
function placeOf({ holeList, install, storedPlace }: ProjectData): Pick<ProjectData, 'holeList' | 'install'> {
  return {
    holeList: holeList.filter((photo) => !storedPlace.holeList.includes(photo)),
    install: install === storedPlace.install ? '' : install,
  };
}
