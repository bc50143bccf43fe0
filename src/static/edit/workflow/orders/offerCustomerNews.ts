import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { customerNews } from '@edit/catalog/business/customerNews';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { pick } from '@edit/framework/records/pick';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { CustomerListLoadDataCommand } from '@edit/server/business/CustomerListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';

/** Nobody waits longer for the form, in ms. */
const PATIENCE = 1000;
const PLACE = [
  ...(['provinceID', 'cityID', 'areaID', 'areaInfo', 'areaLabel'] as const),
  ...(['communityName', 'communityID', 'projectAddress'] as const),
] as const;

const contactOf = ({ projectAddress: address, tel }: CustomerData) => ({ address, tel });

/** Asks before the plan is ordered. */
export async function offerCustomerNews({ edit_time }: ProjectData): Promise<void> {
  const { customer } = DWConfig.instance;
  const { data } = customer;
  if (!data?.customerID) return;
  const load = new CustomerListLoadDataCommand();
  await Promise.race([runLoads([load], { unasked: true }), new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
  const now = load.success && customer.list.find(({ id }) => id === data.customerID);
  if (!now || now.label !== data.label) return;
  if (Number(now.edit_time) <= Number(edit_time)) return;
  for (const { about, question } of customerNews(now.label, contactOf(now), contactOf(data)))
    if (await CVAlert.ask(question)) data.take(about === 'tel' ? pick(now, 'tel') : pick(now, ...PLACE));
}
