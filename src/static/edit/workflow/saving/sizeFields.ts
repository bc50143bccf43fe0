import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { CornerUtil } from '@edit/document/corners/CornerUtil';
import { FrameInfoUtil } from '@edit/document/plan/FrameInfoUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Fields } from '@edit/server/http/request';

/** How large the plan's only frame or corner post is, and how it was checked; of any other plan, the hole in the wall. */
export function sizeFields(plan: ProjectData): Fields {
  const { onlyHost: host } = plan;
  if (!host) return { length: plan.holeWidth, height: plan.holeHeight, check_type: plan.passValidate };
  const record: JsonMap = {};
  if (isPart(host, PartCode.FRAME)) FrameInfoUtil.exportInfo(host, record);
  else CornerUtil.exportInfo(host, record);
  return { length: record.length, height: record.height, check_type: record.passValidate };
}
