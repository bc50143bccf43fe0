import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** What a line takes over from its plan, by the names of both. */
const FIGURES = [
  ['goods_l', 'plan_l'],
  ['goods_h', 'plan_h'],
  ['goods_acreage', 'plan_acreage'],
  ['goods_amount', 'price'],
] as const;

/**
 * Offers to save the plan again when the figures of its line differ: the line is stored by a call of its own, which may
 * have failed.
 * @param plan its record, as the server has it
 */
export function compareLine(plan: JsonMap): void {
  const line = parseMap(DWConfig.instance.order.rec.raw) ?? {};
  const differs = ([ofLine, ofPlan]: readonly [string, string]): boolean =>
    ofLine in line && ofPlan in plan && Number(line[ofLine]) !== Number(plan[ofPlan]);
  if (FIGURES.some(differs) && !ProjectUtil.retrieveLock()) ReferLogics.instance.project.work.offerSave();
}
