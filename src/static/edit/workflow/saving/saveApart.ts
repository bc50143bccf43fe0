import { isSomebodyElse } from '@edit/catalog/business/isSomebodyElse';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from './ProjectSaveCommand';
import { tellGivenPrice } from './tellGivenPrice';

/** Of a plan that lies in no folder. */
const ALONE = 2;

/**
 * The open plan goes on as one of its own, for an order of somebody else or for another place. What it was made from stays
 * as it was stored.
 */
export async function saveApart(plan: ProjectData): Promise<void> {
  const { customer, order } = DWConfig.instance;
  const first = order.data?.people?.customer;
  const before = pick(plan, 'copiedFrom', 'parentId', 'planType');
  const copiedFrom = ReferLogics.instance.project.isReplaced ? '' : plan.id; // else it has nothing of that one
  assign(plan, { copiedFrom, parentId: '', planType: ALONE });
  await runLoads([new ProjectSaveCommand(plan, { saveAs: true, isOrdered: true, tip: false })]);
  if (!plan.saveSuccess) return void assign(plan, before);
  plan.yun3d_id = '';
  const { label, tel } = customer.data!;
  if (isSomebodyElse([first?.label, first?.tel], [label, tel])) tellGivenPrice(plan.price);
}
