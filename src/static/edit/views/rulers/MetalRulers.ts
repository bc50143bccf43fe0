import { RulerUtil } from '@edit/calculation/info/RulerUtil';
import { ShapeUtil } from '@edit/calculation/profiles/ShapeUtil';
import type { RulerData } from '@edit/document/graph/RulerData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartMetalFrameData } from '@edit/document/parts/PartMetalFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ValidateStateConsts } from '@edit/document/codes/ValidateStateConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { sizeText } from './EdgeSpan';
import type { RulerRequest } from './RulerRequest';
import type { RulersView } from './RulersView';

/** Drawn for hardware right on the sill, which would have no line at all, in mm. */
const SHORTEST = 0.9;
const { PASSED, LIMIT_WARING, LIMIT_FAILED } = ValidateStateConsts;
const VALIDATED: readonly number[] = [PASSED, LIMIT_WARING, LIMIT_FAILED];
/** Of series without rulers in their sashes. */
const NO_LEAF_RULERS = 1;

/** Draws the heights at which hardware is mounted. */
export class MetalRulers {
  constructor(
    private readonly plan: ProjectData,
    private readonly view: RulersView,
    private readonly request: RulerRequest,
  ) {}

  draw(frame: PartFrameData): void {
    for (const metal of RulerUtil.findShowRulerMetalsInFrame(frame)) this.metalDraw(metal);
    if (this.leafRulersShown(frame)) for (const leaf of RulerUtil.findShowRulerLeafs(frame)) this.leafMetalDraw(leaf);
  }

  private metalDraw(metal: PartMetalFrameData): void {
    const anchor = ShapeUtil.getShapePointMetal(metal);
    if (!anchor) return;
    const { rulerOffset, rulerOffsetGround, offset, offsetGround, offsetGroundView } = metal;
    if (this.request.isMetalDue(rulerOffset)) {
      this.view.clearRulers(rulerOffset);
      this.drawHeight(rulerOffset, anchor, anchor.y + offset, sizeText(offset), -1);
    }
    if (this.request.isMetalDue(rulerOffsetGround)) {
      this.view.clearRulers(rulerOffsetGround);
      if (this.plan.sillHeight > 0)
        this.drawHeight(rulerOffsetGround, anchor, anchor.y + offsetGroundView, sizeText(offsetGround), 1);
    }
  }

  /** The heights in a sash come from the calculation, so they show only while it holds. */
  private leafRulersShown(frame: PartFrameData): boolean {
    const { passValidate, needCalculate } = this.plan;
    const shown = frame.bom?.displayRulerMetalOffsetFanBottom ?? NO_LEAF_RULERS;
    return shown !== NO_LEAF_RULERS && !needCalculate && VALIDATED.includes(passValidate);
  }

  private leafMetalDraw(leaf: PartLeafData): void {
    const { rulerOffsetFanBottom: record } = leaf;
    if (!this.request.isMetalDue(record)) return;
    this.view.clearRulers(record);
    const [metal] = RulerUtil.findShowRulerMetalsInLeaf(leaf);
    const anchor = metal && ShapeUtil.getShapePointMetal(metal);
    if (!anchor || !metal.fan) return;
    const bottom = Math.max(...ShapeUtil.getShapePointsFan(metal.fan).map(({ y }) => y));
    this.drawHeight(record, anchor, bottom, RulerUtil.getLeafMetalText(leaf), 1);
  }

  /** From the foot up to the hardware. */
  private drawHeight(record: RulerData, anchor: PointLike, foot: number, text: string, direct: -1 | 1): void {
    const flat = foot === anchor.y;
    const start = new Point(anchor.x, foot);
    const end = new Point(anchor.x, flat ? foot - SHORTEST : anchor.y);
    Object.assign(record, { p1: start, p2: end });
    this.view.drawMetal(record, new Vector2D(start, end), flat ? '0' : text, direct);
  }
}
