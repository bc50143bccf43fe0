import { PlanType } from '@edit/codes/PlanType';
import { PriceData } from '@edit/document/plan/PriceData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { runLoads } from '@edit/server/runLoads';
import { isRemark } from '@shared/plans/isRemark';
import { type Buyer, isForAnother } from '../people';
import { ProjectSaveCommand } from './ProjectSaveCommand';

/**
 * Whether the open plan is ordered as a new one, and the stored one stays as it is: that was for somebody else, or for
 * another window that this one was begun in place of. A colleague's plan is copied by the server.
 */
export const goesApart = (plan: ProjectData, buyer: Buyer): boolean =>
  Boolean(plan.id) &&
  !ProjectUtil.retrieveLock() &&
  (isForAnother(buyer) || ReferLogics.instance.project.work.isReplaced);

/** Saves the open plan as a new one, under another name. The one that it was made from stays as it was stored. */
export async function saveApart(plan: ProjectData, label = plan.label): Promise<void> {
  const before = pick(plan, 'label', 'parentId', 'planType');
  const openingAsBefore = leaveOpening(plan);
  assign(plan, { label, parentId: '', planType: PlanType.ALONE });
  await runLoads([new ProjectSaveCommand(plan, { saveAs: true, isOrdered: true, tip: false })]);
  if (plan.saveSuccess) return void (plan.yun3d_id = '');
  assign(plan, before);
  openingAsBefore();
}

/**
 * Removes the room, photos and remarks that were stored with the plan, which now goes on for another opening.
 * @returns gives them back
 */
function leaveOpening(plan: ProjectData): () => void {
  const { holeList, install, modules, storedPlace } = plan;
  const remarks = modules.flatMap(({ orderOptions }) => orderOptions ?? []).filter(isRemark);
  const texts = remarks.map(({ value }) => value);
  assign(plan, {
    holeList: holeList.filter((photo) => !storedPlace.holeList.includes(photo)),
    install: install === storedPlace.install ? '' : install,
  });
  for (const remark of remarks) if (storedPlace.remarks?.includes(String(remark.value))) remark.value = '';
  return () => {
    assign(plan, { holeList, install });
    remarks.forEach((remark, i) => (remark.value = texts[i]!));
  };
}

/** As `leaveOpening`, for a copy that nothing was agreed on yet: it is one window, and has no discount. */
export function beginAnew(plan: ProjectData): () => void {
  const { count, price, priceOutdated } = plan;
  const openingAsBefore = leaveOpening(plan);
  const sheet = price && new PriceData({ ...price.toJSONObject(), former: null, modified: false });
  assign(plan, { count: 1, price: sheet, priceOutdated: true });
  ReferLogics.instance.price.updateCVNDisount(1); // also for the user's own lines
  return () => {
    openingAsBefore();
    assign(plan, { count, price, priceOutdated });
  };
}
