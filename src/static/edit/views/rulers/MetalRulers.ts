import { FillLayoutUtil } from '@edit/calculation/layout/FillLayoutUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { RulerUtil } from '@edit/document/rulers/RulerUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { sizeText } from './EdgeSpan';
import { type Height, placeHeights } from './placeHeights';
import type { RulerRequest } from './RulerRequest';
import type { RulersView } from './RulersView';

/** Drawn for hardware right on the sill, which would have no line at all, in mm. */
const SHORTEST = 0.9;
/** Of series without rulers in their sashes. */
const NO_LEAF_RULERS = 1;

interface MetalHeight extends Height {
  readonly record: RulerData;
  readonly text: string;
}

/** Draws the heights at which hardware is mounted. */
export class MetalRulers {
  constructor(
    private readonly plan: ProjectData,
    private readonly view: RulersView,
    private readonly request: RulerRequest,
  ) {}

  /** @param metals those of the frame that are shown */
  draw(frame: PartFrameData, metals: readonly PartMetalFrameData[]): void {
    const heights = this.heightsOf(frame, metals);
    const { left, right } = frame.bounds!;
    placeHeights(heights, left, right).forEach((place, i) => {
      const { record, x, top, bottom, text } = heights[i]!;
      if (!this.request.isMetalDue(record)) return;
      this.view.clearRulers(record);
      const start = new Point(x, bottom);
      const end = new Point(x, top);
      record.p1 = start;
      record.p2 = end;
      this.view.drawMetal(record, new Vector2D(start, end), text, place);
    });
  }

  /** All that the frame shows, due or not: they make room for each other. */
  private heightsOf(frame: PartFrameData, metals: readonly PartMetalFrameData[]): MetalHeight[] {
    const heights = metals.map((metal) =>
      heightOf(metal.rulerOffset, metal, (anchor) => anchor.y + metal.offset, sizeText(metal.offset), inward(metal)),
    );
    if (this.plan.sillHeight > 0)
      for (const metal of metals) {
        const { rulerOffsetGround, offsetGround, offsetGroundView } = metal;
        const foot = (anchor: PointLike): number => anchor.y + offsetGroundView;
        heights.push(heightOf(rulerOffsetGround, metal, foot, sizeText(offsetGround), 1));
      }
    if (this.leafRulersShown(frame))
      for (const leaf of RulerUtil.findShowRulerLeafs(frame)) {
        const [metal] = RulerUtil.findShowRulerMetalsInLeaf(leaf);
        const { fan } = metal ?? {};
        if (!metal || !fan) continue;
        const foot = (): number => FillLayoutUtil.retrieveRoom(fan).bottom;
        heights.push(heightOf(leaf.rulerOffsetFanBottom, metal, foot, RulerUtil.getLeafMetalText(leaf), 1));
      }
    return heights.filter((height) => height !== null);
  }

  /** The heights in a sash come from the calculation, so they show only while it holds. */
  private leafRulersShown(frame: PartFrameData): boolean {
    const { hasPassed, needCalculate } = this.plan;
    const shown = frame.bom?.displayRulerMetalOffsetFanBottom ?? NO_LEAF_RULERS;
    return shown !== NO_LEAF_RULERS && !needCalculate && hasPassed;
  }
}

/** The side on which the rest of the sash lies. */
const inward = ({ edge, fan }: PartMetalFrameData): -1 | 1 => {
  const [middle, place] = [fan?.area?.center.x, edge?.center.x];
  return middle !== undefined && place !== undefined && middle > place ? 1 : -1;
};

/** Between the foot and the hardware, which may lie below that of the glass; none when it is drawn nowhere. */
function heightOf(
  record: RulerData,
  metal: PartMetalFrameData,
  footOf: (anchor: PointLike) => number,
  text: string,
  direct: -1 | 1,
): MetalHeight | null {
  const anchor = ShapeUtil.getShapePointMetal(metal);
  if (!anchor) return null;
  const foot = footOf(anchor);
  const flat = foot === anchor.y;
  const lines = text.split('\n').length;
  return {
    record,
    x: anchor.x,
    top: flat ? foot - SHORTEST : Math.min(foot, anchor.y),
    bottom: Math.max(foot, anchor.y),
    text: flat ? '0' : text,
    direct,
    lines,
    sash: metal.fan?.area?.bounds,
  };
}
