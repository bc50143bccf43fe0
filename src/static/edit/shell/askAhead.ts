import { BrandType } from '@edit/codes/BrandType';
import { flashvars } from '@edit/framework/session/flashvars';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { START_QUESTIONS as ASK } from '@edit/server/http/START_QUESTIONS';

/**
 * Asks what the design view begins with while its scripts are still on their way. Where the store's record names another
 * server than the page knows, the commands of the start ask that one.
 */
export function askAhead(): void {
  const { guid, key, plan_id, planType, store_id } = flashvars;
  const questions = [
    ASK.store(flashvars, store_id),
    ASK.settings(flashvars),
    ASK.printPlans(flashvars, planType),
    ASK.brands(flashvars, BrandType.CHANNEL),
    ASK.orderTypes(flashvars),
    ...(plan_id && !guid ? [ASK.plan(flashvars, planType, plan_id)] : []),
  ];
  for (const [url, fields, options] of questions) HttpUtils.askEarly(url, { key, ...fields }, options);
}
