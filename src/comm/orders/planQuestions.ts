import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { phone } from '@phone/platform/Phone';
import { mayOrder } from '../keptPlans';
import type { PlanRecord } from '../plans';
import { toast } from '../tooler';
import { orderOf } from './cardInfo';

/** Whether there is something to order. The user reads what stands in the way, and fills in no form that is refused. */
export function canOrder(plans: readonly PlanRecord[]): boolean {
  const failed = plans.find(({ check_type }) => Number(check_type) === ValidateStateConsts.FAILED);
  if (!plans.length) toast('请选择要下单的方案');
  else if (failed) toast(`方案“${failed.planname}”验算未通过，请修改后再下单`);
  return plans.length > 0 && !failed;
}

const ordersOf = (plan: PlanRecord): string => [orderOf(plan), ...(plan.others_sn ?? [])].filter(Boolean).join('、');

/** Whether plans that are in an order already are to be ordered again. @param known as the user has been asked about them */
export async function mayRepeat(plans: readonly PlanRecord[], known: readonly PlanRecord[] = []): Promise<boolean> {
  const isNews = (plan: PlanRecord): boolean =>
    !known.some((one) => one.id === plan.id && ordersOf(one) === ordersOf(plan));
  const ordered = plans.filter((plan) => ordersOf(plan) && isNews(plan));
  const names = ordered.map((plan) => `${plan.planname} 已在订单 ${ordersOf(plan)} 中`);
  const content = `${names.join('，')}，是否再次下单？`;
  return !ordered.length || phone.ask({ title: '提示', content });
}

const sizeOf = ({ plan_h, plan_l, plan_num, planname, price }: PlanRecord): string =>
  `${planname}：${plan_l}*${plan_h}，${plan_num}樘，${price}元`;

/** Whether plans that have changed are ordered as they are by now. */
async function mayOrderChanged(seen: readonly PlanRecord[], now: readonly PlanRecord[]): Promise<boolean> {
  const sizes = new Map(now.map((plan) => [plan.id, sizeOf(plan)]));
  const changed = seen.flatMap((plan) => {
    const size = sizes.get(plan.id) ?? `${sizeOf(plan)}（已删除）`;
    return size === sizeOf(plan) ? [] : size;
  });
  const content = `方案已被修改：\n${changed.join('\n')}\n是否按此下单？`;
  return !changed.length || phone.ask({ title: '提示', content });
}

/** A colleague may have ordered, saved or deleted one of the plans since the user has seen them. */
export async function mayOrderNow(seen: readonly PlanRecord[], now: readonly PlanRecord[]): Promise<boolean> {
  if (!canOrder(now) || !(await mayRepeat(now, seen))) return false;
  if (!(await mayOrderChanged(seen, now))) return false;
  return mayOrder(new Map(now.map(({ id, planname }) => [id, `方案 ${planname}`])));
}
