import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { PartCode } from '@edit/codes/PartCode';
import { assign } from '@edit/framework/records/assign';
import { flag, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Point } from '@edit/geometry/plane/Point';
import type { PartFrameData } from '../frames/PartFrameData';
import { ChildrenUtil } from '../graph/ChildrenUtil';
import { apartVessel, childPart } from '../parts/family';
import { PartAreaVesselData } from '../parts/PartAreaVesselData';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';
import { StaticsUtil } from '../plan/StaticsUtil';
import { ShapeUtil } from '../profiles/ShapeUtil';
import { RulerData } from '../rulers/RulerData';

/** What fills one opening of a frame: a fixed light or sashes on one or more tracks. */
export class PartLeafData extends record(apartVessel(childPart(PartAreaVesselData)), {
  /** The catalog's sash record that the leaf was built from. */
  fanID: text('fanID'),
  plateID: text('plateID'),
  /** A LeafType. */
  type: text('type'),
  /** Sashes side by side on one track. */
  numSplits: num('numSplits', 1),
  numTracks: num('numTracks', 1),
  /** Whether the optimisation of the layout may change the leaf. */
  optimizeEnabled: flag('optimizeEnabled', true),
  /** Shown in the plan view. */
  planeRemark: text('plane_remark'),
  /** That of the catalog's design when it was last taken over; an older one than the template's is outdated. */
  editTime: num('editTime', 0),
  openPosition: num('openPosition', 0),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate', 'IStickFan'];

  /** Shows how far the sashes stand above the opening's bottom. */
  declare rulerOffsetFanBottom: RulerData;

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const ruler = new RulerData(this.data.rulerOffsetFanBottom as JsonMap | undefined);
    delete this.data.rulerOffsetFanBottom;
    this.rulerOffsetFanBottom = assign(ruler, { host: this, editable: false, rulerType: 7 });
  }

  override toJSONObject(): JsonMap {
    return { ...super.toJSONObject(), rulerOffsetFanBottom: this.rulerOffsetFanBottom.toJSONObject() };
  }

  /** Sashes by track down and split up, then the other children by track down. */
  override get children(): readonly PartData[] | null {
    return ChildrenUtil.list<PartData>(this) ?? PartUtil.retrieveChildrenByLeaf(this);
  }

  override set children(value: readonly PartData[] | null) {
    super.children = value;
  }

  /** Size of the opening, in mm. */
  get width(): number {
    return MathUtil.float(this.area?.bounds.width ?? 0, 3);
  }

  get height(): number {
    return MathUtil.float(this.area?.bounds.height ?? 0, 3);
  }

  /** Sashes by what they hold. */
  get numGlasses(): number {
    return StaticsUtil.staticsNumFanGlasses(this);
  }

  get numYarns(): number {
    return StaticsUtil.staticsNumFanYarns(this);
  }

  get numGauzes(): number {
    return StaticsUtil.staticsNumFanGauzes(this);
  }

  /** Sashes that stay shut, and those that open. */
  get numBrights(): number {
    return StaticsUtil.staticsNumFanBrights(this);
  }

  get numActives(): number {
    return StaticsUtil.staticsNumFanActives(this);
  }

  get price(): number {
    return (this.scheme as SchemeLeafData | null)?.price ?? 0;
  }

  override get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByChild(this);
  }

  get hasTransfer(): boolean {
    return this.children?.some((child) => child.code === PartCode.TRANSFER) ?? false;
  }

  override get shapePoints(): Point[] | null {
    return ShapeUtil.getShapePointsLeaf(this);
  }
}
