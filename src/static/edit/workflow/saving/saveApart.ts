import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { LastingCalls } from '@edit/server/http/LastingCalls';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from './ProjectSaveCommand';
import { tellGivenPrice } from './tellGivenPrice';

/** Of a plan that lies in no folder. */
const ALONE = 2;

/**
 * The open plan goes on as one of its own, for an order of somebody else. What it was made from stays as it was stored.
 * @param call that orders it
 * @param isMeant whether one without an answer, of a page that may be gone, was for the same order: that has its plan
 */
export async function saveApart(plan: ProjectData, call: string, isMeant: (sent: Fields) => boolean): Promise<void> {
  const before = pick(plan, 'copiedFrom', 'edit_time', 'id', 'parentId', 'planType', 'yun3d_id');
  const lost = LastingCalls.latest(call, (sent) => sent.copied_from === before.id && isMeant(sent));
  assign(plan, { parentId: '', planType: ALONE });
  if (lost) assign(plan, { id: String(lost.planid), edit_time: String(lost.edit_time) });
  await runLoads([new ProjectSaveCommand(plan, { saveAs: !lost, isOrdered: true, tip: false })]);
  assign(plan, plan.saveSuccess ? { copiedFrom: before.id, yun3d_id: '' } : before);
  if (plan.saveSuccess) tellGivenPrice(plan.price);
}
