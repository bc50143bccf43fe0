import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { CornerUtil } from '@edit/document/corners/CornerUtil';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import { FrameInfoUtil } from '@edit/document/plan/FrameInfoUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import { Base64Util } from '@edit/framework/utils/Base64Util';

/** Has a shape of its own. */
const SPECIAL = 2;

/**
 * The plan's frames and corner posts, each to become a line of its own in the order, as the server takes them.
 * @param withShape also tells which frames aren't rectangular
 * @returns null for a plan that is a single line anyway
 */
export function subOrders(plan: ProjectData, withShape = false): string | null {
  if (plan.ownModules.length < 2) return null;
  const fills = (plan.budget as { fills?: readonly { hostID?: string; process?: { image?: unknown } | null }[] } | null)
    ?.fills;
  const processed = new Set((fills ?? []).filter(({ process }) => process?.image).map(({ hostID }) => hostID));
  const orders = plan.ownModules.map((module) => {
    const record: JsonMap = { items: module.id };
    const frame = isPart(module, PartCode.FRAME) ? module : null;
    if (frame) FrameInfoUtil.exportInfo(frame, record);
    else if (isPart(module, PartCode.CORNER)) {
      CornerUtil.exportInfo(module, record);
      record.acreage = module.acreage; // else its line would get that of the whole plan
    }
    if (withShape) record.shape = frame?.area && FrameUtil.checkSpecialFrame(frame.area) ? SPECIAL : 1;
    if (processed.has(module.id)) record.fillBytes = {};
    return record;
  });
  return Base64Util.encode(JSON.stringify({ orders }));
}
