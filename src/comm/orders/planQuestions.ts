import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { pick } from '@edit/framework/records/pick';
import { phone } from '@phone/platform/Phone';
import { mayOrder } from '../keptPlans';
import type { PlanRecord } from '../plans';
import { toast } from '../tooler';
import { orderOf } from './cardInfo';
import { isFor } from './planBuyers';

/** Whether the plans can be ordered. If not, the user is told why before they fill in the form. */
export function canOrder(plans: readonly PlanRecord[]): boolean {
  const failed = plans.find(({ check_type }) => Number(check_type) === ValidateStateConsts.FAILED);
  if (!plans.length) toast('请选择要下单的方案');
  else if (failed) toast(`方案“${failed.planname}”验算未通过，请修改后再下单`);
  return plans.length > 0 && !failed;
}

/** Asks whether to order plans again that are in an order already. */
async function mayRepeat(plans: readonly PlanRecord[]): Promise<boolean> {
  const ordered = plans.filter(orderOf).map((plan) => `${plan.planname} 已在订单 ${orderOf(plan)} 中`);
  return !ordered.length || phone.ask({ title: '提示', content: `${ordered.join('，')}，是否再次下单？` });
}

const figuresOf = (plans: readonly PlanRecord[]): string =>
  JSON.stringify(plans.map((plan) => pick(plan, 'id', 'plan_h', 'plan_l', 'plan_num', 'price')));

/**
 * Whether the plans may be ordered. If a colleague has saved or deleted one since they were shown, the user has to look
 * at them first.
 * @param seen as they were shown
 * @param buyer the customer of the order
 */
export async function mayOrderNow(
  seen: readonly PlanRecord[],
  now: readonly PlanRecord[],
  buyer: Parameters<typeof isFor>[1],
): Promise<boolean> {
  if (!canOrder(now)) return false;
  if (figuresOf(seen) !== figuresOf(now)) {
    toast('方案已被修改，请核对后再次下单');
    return false;
  }
  if (!(await mayRepeat(now.filter((plan) => isFor(plan, buyer))))) return false;
  return mayOrder(new Map(now.map(({ id, planname }) => [id, `方案 ${planname}`])));
}
