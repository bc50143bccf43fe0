import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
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
 * The plan and its line are told by two calls: after a save without an answer nobody may have made the second. Who opens the
 * plan then reads so.
 * @param plan its record, as the server has it
 */
export function compareLine(plan: JsonMap): void {
  const { data, rec } = DWConfig.instance.order;
  const line = parseMap(rec.raw) ?? {};
  const differs = ([ofLine, ofPlan]: readonly [string, string]): boolean =>
    ofLine in line && ofPlan in plan && Number(line[ofLine]) !== Number(plan[ofPlan]);
  if (!FIGURES.some(differs) || ProjectUtil.retrieveLock()) return;
  ReferLogics.instance.project.offerSave();
  const text = `订单 ${data?.order_sn} 中仍是该方案修改前的尺寸或报价，请核对后重新保存方案！`;
  CVAlert.show('提示', text, null, READ);
}
