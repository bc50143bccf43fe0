import type { CustomerData } from '@edit/catalog/business/CustomerData';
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

/**
 * A customer may have another number by now than when the plan was drawn. So may they have moved, or have two houses: only a
 * later record can know better than the plan where it goes.
 */
export async function offerCustomerNews({ edit_time }: ProjectData): Promise<void> {
  const { customer } = DWConfig.instance;
  const { data } = customer;
  if (!data?.customerID) return;
  const load = new CustomerListLoadDataCommand();
  await Promise.race([runLoads([load], { unasked: true }), new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
  const now = load.success && customer.list.find(({ id }) => id === data.customerID);
  if (!now || now.label !== data.label) return;
  const isNew = (key: 'tel' | 'projectAddress'): boolean => now[key] !== '' && now[key] !== data[key];
  const news: Partial<CustomerData> = {
    ...(isNew('tel') && pick(now, 'tel')),
    ...(isNew('projectAddress') && Number(now.edit_time) > Number(edit_time) && pick(now, ...PLACE)),
  };
  const texts = [news.tel && `手机 ${news.tel}`, news.projectAddress && `工程地址 ${news.projectAddress}`];
  const question = `“${now.label}”的顾客资料中是：${texts.filter(Boolean).join('，')}。是否用于该订单？`;
  if (Object.keys(news).length === 0) return;
  await new Promise<void>((resolve) => {
    const take = (): void => {
      data.take(news);
      resolve();
    };
    CVAlert.show('提示', question, null, { label: '是', callback: take }, { label: '否', callback: () => resolve() });
  });
}
