import type { SchemeBomCornerData } from '@edit/catalog/resources/SchemeBomCornerData';
import type { ProfileMetalPackData } from '@edit/catalog/resources/ProfileMetalPackData';
import { PartCode } from '@edit/document/codes/PartCode';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartMetalFanData } from '@edit/document/parts/PartMetalFanData';
import type { ProjectData } from '@edit/document/plan/ProjectData';

/** Stands for the template of an answer that was derived from others. */
const DERIVED = '-1';
const PACK = 2;

/** Gives the parts of a stored plan what its file doesn't say: it comes beside the plan, or from the catalog. */
export function completeParts(plan: ProjectData): void {
  for (const module of plan.modules) {
    const corner = module.code === PartCode.CORNER ? (module as PartCornerData) : null;
    if (corner) matchColours(corner);
    module.orderOptions = getPartOrderOption(plan, module.id);
    const asked = corner ? (corner.scheme as SchemeBomCornerData | null) : module.bom;
    if (!module.orderOptions.length) OrderOptionUtil.createOptions(asked, module);
  }
  for (const metal of plan.parts.find('code', PartCode.METAL_FAN) as readonly PartMetalFanData[]) {
    const { updateTime } = (metal.profile ?? {}) as Partial<ProfileMetalPackData>;
    // From before packs had one: the pack counts as the one that was chosen.
    if (metal.type === PACK && !metal.metalPackUpdateTime && updateTime) metal.metalPackUpdateTime = updateTime;
  }
}

function getPartOrderOption(plan: ProjectData, partID: string): OrderOptionData[] {
  return plan.orderOptions.filter(({ hostID, templateID }) => hostID === partID && templateID !== DERIVED);
}

/** A post that shows one colour has it on both faces. */
function matchColours({ colors, colorType }: PartCornerData): void {
  if (colorType === 'B') colors.aID = colors.bID;
  if (colorType === 'A') colors.bID = colors.aID;
}
