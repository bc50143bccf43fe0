import { isCalledAfter, isForOtherPlace, isPassedOn } from '@edit/catalog/business/isPassedOn';
import { isSomebodyElse } from '@edit/catalog/business/isSomebodyElse';
import { notesOf } from '@edit/document/parts/notesOf';
import { phone } from '@phone/platform/Phone';
import type { CustomerRecord } from '../customers';
import { tidyMobile } from '../forms/FormErrors';
import type { PlanRecord } from '../plans';
import { httpGet } from '../requests/plusHttp';
import { placesOf } from './cardInfo';

/** Whom a plan was drawn for, or an order is placed for. */
type Buyer = Pick<PlanRecord, 'customername' | 'customertel' | 'community_name' | 'project_address'>;

export const personOf = ({ customername = '', customertel = '' }: Buyer) => [customername, customertel] as const;

const textsOf = (buyer: Buyer): readonly (string | undefined)[] => [
  ...personOf(buyer),
  buyer.community_name,
  buyer.project_address,
];

/** Null for plans of several people. Else the newest plan says it: their number may have been corrected there. */
export function buyerOf(plans: readonly PlanRecord[]): CustomerRecord | null {
  const [newest, ...others] = [...plans].sort((one, other) => Number(other.edit_time) - Number(one.edit_time));
  if (!newest?.customername) return null;
  const { customerID: id = '', customername: true_name, customertel = '' } = newest;
  const isAnother = (plan: PlanRecord): boolean => isSomebodyElse(personOf(plan), [true_name, customertel]);
  return others.some(isAnother) ? null : { ...newest, id, true_name, mob_phone: tidyMobile(customertel) };
}

/**
 * The plans of which an order gets copies: whoever they were drawn for keeps them when somebody else wants the same, or they
 * themselves for another place.
 */
export const copiedFor = (next: Buyer, plans: readonly PlanRecord[]): readonly PlanRecord[] =>
  plans.filter((plan) => isPassedOn(textsOf(plan), textsOf(next)));

/**
 * A discount that the first customer was given goes along, and what was written of their opening, if that is meant. So does a
 * window for another house than the others of the order.
 */
export async function mayInherit(next: Buyer, plans: readonly PlanRecord[]): Promise<boolean> {
  const elsewhere = copiedFor(next, plans).filter((plan) => isForOtherPlace(textsOf(plan), textsOf(next)));
  const inherited = (await Promise.all(elsewhere.map((plan) => inheritedOf(plan, next)))).filter(Boolean);
  const finds = [...misplaced(next, plans), ...(inherited.length ? ['以下内容沿用自原方案：', ...inherited] : [])];
  return !finds.length || phone.ask({ title: '提示', content: [...finds, '是否继续下单？'].join('\n') });
}

/** An order has one address. Where all its windows go to another one than they were drawn for, that was typed on purpose. */
function misplaced(next: Buyer, plans: readonly PlanRecord[]): readonly string[] {
  const others = placesOf(plans).length > 1 ? plans.filter((plan) => placesOf([plan, next]).length > 1) : [];
  return others.map(({ planname, project_address }) => `${planname} 的工程地址“${project_address}”与订单不同`);
}

interface PriceSheet {
  readonly modified?: boolean;
  /** Lines of one's own stay when the others are made anew, which takes the mark away. */
  readonly items?: readonly { readonly isCustom?: boolean }[];
}

async function inheritedOf(plan: PlanRecord, next: Buyer): Promise<string> {
  const { install, order_file, plan_num, planname = '', pricejson_file } = plan;
  const [price, answers] = await Promise.all([
    pricejson_file ? httpGet<PriceSheet>(pricejson_file) : null,
    order_file ? httpGet<Parameters<typeof notesOf>[0]>(order_file) : null,
  ]);
  const isAgreed = price?.data.modified || price?.data.items?.some(({ isCustom }) => isCustom);
  const finds = [
    ...(isCalledAfter(planname, textsOf(plan), textsOf(next)) ? ['方案名称'] : []),
    ...(isAgreed ? ['报价（为原顾客调整过）'] : []),
    ...(Number(plan_num) > 1 ? [`数量 ${plan_num} 樘`] : []),
    ...notesOf(answers?.data ?? [], install),
  ];
  return finds.length ? `${planname}：${finds.join('，')}` : '';
}
