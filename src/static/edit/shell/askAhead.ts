import { BrandType } from '@edit/codes/BrandType';
import { flashvars } from '@edit/framework/session/flashvars';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { type Question, START_QUESTIONS as ASK } from '@edit/server/http/START_QUESTIONS';
import { planQuestions } from '@edit/server/PLAN_QUESTIONS';

const ask = ([url, fields, options]: Question): Promise<unknown> =>
  HttpUtils.askEarly(url, { key: flashvars.key, ...fields }, options);

/**
 * Asks what the design view begins with, and what its plan names, while its scripts are still on their way. Where the
 * store's record names another server than the page knows, the commands of the start ask that one.
 */
export function askAhead(): void {
  const { guid, plan_id, planType, store_id } = flashvars;
  // First the plan, on whose answer the most follows.
  if (plan_id && !guid)
    ask(ASK.plan(flashvars, planType, plan_id)).then(
      (reply) => planQuestions(flashvars.erpHost, reply).forEach((question) => void ask(question)),
      () => {}, // who opens the plan tells
    );
  const questions = [
    ASK.store(flashvars, store_id),
    ASK.brands(flashvars, BrandType.CHANNEL),
    ASK.settings(flashvars),
    ASK.printPlans(flashvars, planType),
    ASK.orderTypes(flashvars),
  ];
  for (const question of questions) void ask(question);
}
