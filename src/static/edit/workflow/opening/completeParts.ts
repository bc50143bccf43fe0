import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { AreaCode } from '@edit/codes/AreaCode';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { assign } from '@edit/framework/records/assign';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Stands for the template of an answer that was derived from others. */
const DERIVED = '-1';
const PACK = 2;

/**
 * Gives the parts of a stored plan what their own records don't say.
 * @param frames what the plan's summary says of each opening's frame, in their order
 * @param isModel it is a new plan: it gets today's questions, and the model's answers where they are still offered
 */
export function completeParts(plan: ProjectData, frames: readonly JsonMap[], isModel = false): void {
  // A frame knows its product by its design. Where that can't be had, the next save must still name a product: without
  // one the plan could never be opened again.
  const { brand, bom, product } = DWConfig.instance;
  const chosen = { brandID: brand.data?.id, seriesID: bom.data?.id, productID: product.data?.id };
  plan.areas.find('code', String(AreaCode.TOP)).forEach(({ frame }, i) => {
    const { brandID, productID, seriesID } = frames[i]?.productID ? frames[i] : chosen;
    if (frame && !frame.product)
      assign(frame, { brandID: idOf(brandID), bomID: idOf(seriesID), productID: idOf(productID) });
  });
  for (const module of plan.modules) {
    const corner = isPart(module, PartCode.CORNER) ? module : null;
    if (corner) matchColours(corner);
    const answers = getPartOrderOption(plan, module.id);
    module.orderOptions = answers;
    const asked = corner ? (corner.scheme as SchemeBomCornerData | null) : module.bom;
    if (answers.length && !(isModel && asked?.orderOptions)) continue;
    OrderOptionUtil.createOptions(asked, module);
    for (const option of module.orderOptions) {
      const answer = answers.find(({ variable }) => variable === option.variable)?.value;
      if (answer !== undefined && option.options?.includes(answer)) option.value = answer;
    }
  }
  for (const metal of plan.partsOf(PartCode.METAL_FAN)) {
    const { updateTime } = (metal.profile ?? {}) as Partial<ProfileMetalPackData>;
    // From before packs had one: the pack counts as the one that was chosen.
    if (metal.type === PACK && !metal.metalPackUpdateTime && updateTime) metal.metalPackUpdateTime = updateTime;
  }
}

/** Summaries may have ids as numbers. */
const idOf = (value: unknown): string | undefined => (value == null ? undefined : String(value));

function getPartOrderOption(plan: ProjectData, partID: string): OrderOptionData[] {
  return plan.orderOptions.filter(({ hostID, templateID }) => hostID === partID && templateID !== DERIVED);
}

/** A post that shows one colour has it on both faces. */
export function matchColours({ colors, colorType }: PartCornerData): void {
  if (colorType === 'B') colors.aID = colors.bID;
  if (colorType === 'A') colors.bID = colors.aID;
}
