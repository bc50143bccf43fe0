import { isSomebodyElse } from '@shared/people/isSomebodyElse';
import type { CustomerRecord } from '../customers';
import { tidyMobile } from '../forms/FormErrors';
import type { PlanRecord } from '../plans';

/** Whom a plan was drawn for, or an order is placed for. */
type Buyer = Pick<PlanRecord, 'customername' | 'customertel'>;

export const personOf = ({ customername = '', customertel = '' }: Buyer) => [customername, customertel] as const;

/** The customer of some plans, by the newest one, where a number may be corrected; null if they are for several. */
export function buyerOf(plans: readonly PlanRecord[]): CustomerRecord | null {
  const [newest, ...others] = [...plans].sort((one, other) => Number(other.edit_time) - Number(one.edit_time));
  if (!newest?.customername) return null;
  const { customerID: id = '', customername: true_name, customertel = '' } = newest;
  const isAnother = (plan: PlanRecord): boolean => isSomebodyElse(personOf(plan), [true_name, customertel]);
  return others.some(isAnother) ? null : { ...newest, id, true_name, mob_phone: tidyMobile(customertel) };
}

/** Whether a plan was drawn for this customer. */
export const isFor = (plan: PlanRecord, buyer: Buyer): boolean =>
  !plan.customername || !isSomebodyElse(personOf(plan), personOf(buyer));
