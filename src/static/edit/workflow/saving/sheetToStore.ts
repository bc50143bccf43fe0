import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { PriceData } from '@edit/document/plan/PriceData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { sheetLoads } from '@edit/server/plans/planLoads';
import { runLoads } from '@edit/server/runLoads';
import { sheetOf } from './planFields';

/** Without a store that sells it, a plan has no price. */
const isSold = (): boolean => Boolean(DWConfig.instance.dealer.data?.storeID);

/**
 * The price sheet that goes to the server with a plan.
 * @param tip shows that it is being worked out
 * @returns null for a plan that wasn't checked; undefined when one that was has no sheet, which the user then reads
 */
export async function sheetToStore(plan: ProjectData, tip: boolean): Promise<JsonMap | null | undefined> {
  await bringUpToDate(plan, tip);
  if (!plan.passValidate) return null;
  const sheet = isSold() ? plan.price : new PriceData({});
  if (sheet) return sheetOf(plan, sheet);
  const isLost = sheetLoads(plan).length > 0;
  CVAlert.show('提示：', isLost ? '报价单没有加载成功，请稍后重新保存！' : '报价数据未生成，请重新数据验证！');
  return undefined;
}

/** A plan that was checked before it was opened may be without its sheet, or have one that is no longer true. */
async function bringUpToDate(plan: ProjectData, tip: boolean): Promise<void> {
  if (!plan.passValidate || !isSold()) return;
  await runLoads(sheetLoads(plan));
  if (plan.price && (!plan.priceOutdated || plan.passValidate === ValidateStateConsts.FAILED)) return;
  const results = new ProjectResultsCommand(plan, { tip });
  await runLoads([results]);
  if (!results.success && plan.price) CVPrompt.show('报价没有更新，方案按原来的报价保存！');
}
