import type { ColorData } from '@edit/catalog/materials/ColorData';
import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { BomData } from '@edit/catalog/products/BomData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { asPart, childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { MullionCutUtil } from '../mullions/MullionCutUtil';
import { hasOption } from '../parts/OfferedChangeCommand';
import { SchemeSwapUtil } from '../parts/SchemeSwapUtil';
import { FrameBuildUtil } from './FrameBuildUtil';

const BARS = [PartCode.SECTION_FRAME, PartCode.SECTION_FRAME_ACCESS] as const;

/**
 * Builds a frame of another design, or of its own after the catalog has changed it. What it holds stays. Part of a larger
 * change, which has the design drawn anew.
 */
export class FrameApplySchemeCommand extends DWCommand {
  /** @param check for its own design: colours and answers to the order's questions stay as they are */
  constructor(
    readonly part: PartFrameData,
    readonly schemeNew: SchemeFrameData,
    readonly check = false,
  ) {
    super();
  }

  override get available(): boolean {
    return this.schemeNew.part !== null && this.part.area !== null;
  }

  override processExecute(): void {
    const { check, part: frame, schemeNew } = this;
    const series = schemeNew.bom;
    if (!check) {
      if (series) chooseColors(frame.colors, frame.scheme?.bom ?? frame.bom, series);
      OrderOptionUtil.createOptions(series, frame);
      // Both follow from the answers, and come back with the new ones.
      frame.bordure = frame.hangingFeet = null;
    }
    // The new bars are for whole sides. Another design's mullions meet them in ways of their own.
    const cutAgain = MullionCutUtil.close(childrenOf(frame, PartCode.STICK), check ? 'all' : 'bent');
    this.replaceBars();
    cutAgain();
    this.applyCorners(series);
  }

  private replaceBars(): void {
    const { part: frame, schemeNew } = this;
    const { edges } = frame.area!;
    const old = childrenOf(frame, ...BARS);
    // Earlier editors gave a side of a free shape the place of the first one when a mullion no longer cut it.
    if (frame.template?.shape === 'free')
      for (const bar of old) if (bar.edge) bar.position = `K_${edges.indexOf(bar.edge)}`;
    const places = new Set(old.map(({ index }) => index));
    const fresh = asPart(PartUtil.createData(schemeNew.part!, true, edges.length), PartCode.FRAME);
    const bars = childrenOf(fresh, ...BARS).filter(({ index }) => places.has(index));
    SchemeSwapUtil.redesign(frame, fresh);
    for (const bar of bars) assign(bar, { edge: edges[bar.index] ?? null, colorHost: frame });
    SchemeSwapUtil.replaceBars(frame, old, bars);
    FrameBuildUtil.joinBars(frame);
  }

  /** Corner posts that belong to the frame become those of its product. */
  private applyCorners(series: BomData | null): void {
    const { part: frame, schemeNew } = this;
    for (const post of this.plan!.corners) {
      if (post.belong !== frame) continue;
      const { cornerID } = (post.scheme ?? {}) as { cornerID?: string };
      const scheme = series?.cornerUsing?.find((corner) => corner.cornerID === cornerID);
      if (scheme) post.scheme = scheme;
      post.product = schemeNew.product;
      post.invalidateProductBom();
    }
  }
}

/** A colour that the user has chosen stays where the new series has it. */
function chooseColors(
  colors: ColorData,
  old: BomData | null,
  { defaultColor, materialsA, materialsB, multicolor }: BomData,
): void {
  const choose = (side: 'a' | 'b', offered: readonly MaterialData[] | null): MaterialData | null => {
    const colour = colors[side];
    // In a series of one colour, both faces have that of the indoor one.
    const preset = old?.defaultColor?.[old.multicolor ? side : 'a'];
    const chosen = colour && colour.id !== preset?.id && hasOption(offered, colour);
    return chosen ? colour : (defaultColor?.[side] ?? null);
  };
  colors.a = choose('a', materialsA);
  colors.b = multicolor ? choose('b', materialsB) : colors.a;
}
