import { BrandType } from '@edit/codes/BrandType';
import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { type Question, START_QUESTIONS as ASK } from '@edit/server/http/START_QUESTIONS';
import { BRAND_LIST } from '@edit/server/CATALOG_LISTS';
import { PlanQuestions } from '@edit/server/PlanQuestions';

/** Answers null when the request fails: the command that needs the answer asks again, and tells the user. */
const ask = ([url, fields, options]: Question): Promise<unknown> =>
  HttpUtils.askEarly(url, fields && { key: flashvars.key, ...fields }, options).catch(() => null);

/** Asks for a plan and, as the answers come, for all that they name. */
async function askForPlan(id: string): Promise<void> {
  const questions = new PlanQuestions(flashvars.erpHost);
  const follow = async (question: Question): Promise<void> => {
    await Promise.all(questions.goOn(question, await ask(question)).map(follow));
  };
  const { needed, offered } = questions.begin(await ask(ASK.plan(flashvars, flashvars.planType, id)));
  await Promise.all(needed.map(follow));
  for (const question of offered) void ask(question);
}

/** @param store what the server has answered to the question for the store */
function askForBrands(store: unknown): void {
  const { store_id, distribution_id } = parseMap(parseMap(store)?.datas) ?? {};
  if (!store_id) return;
  const fields = BRAND_LIST.fields(String(store_id), String(distribution_id ?? ''), flashvars.runMode, BrandType.ALL);
  void ask([`${flashvars.erpHost}api/${BRAND_LIST.path}`, fields, { cache: true }]);
}

/**
 * Asks what the design view begins with, and what its plan names, while its scripts are still on their way. Where the
 * store's record names another server than the page knows, the commands of the start ask that one.
 */
export function askAhead(): void {
  const { guid, plan_id, planType, store_id } = flashvars;
  const opens = plan_id && !guid;
  // The plan first, since most other questions follow from it.
  if (opens) void askForPlan(plan_id);
  void ask(ASK.store(flashvars, store_id)).then((store) => opens && askForBrands(store));
  const questions = [
    ASK.brands(flashvars, BrandType.CHANNEL),
    ASK.settings(flashvars),
    ASK.printPlans(flashvars, planType),
    ASK.orderTypes(flashvars),
  ];
  for (const question of questions) void ask(question);
}
