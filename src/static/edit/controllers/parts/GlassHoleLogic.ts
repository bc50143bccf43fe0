import { ShapeUtil } from '@edit/calculation/profiles/ShapeUtil';
import type { PartGlassHoleData } from '@edit/document/parts/PartGlassHoleData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';

/** Holes that are drilled through glass. */
export class GlassHoleLogic extends DWLogic {
  /** What the hole is measured in: the frame, or the sash that holds the glass. */
  getBounds({ part, position }: PartGlassHoleData): Rectangle {
    if (position.includes('框')) return part?.frame?.area?.bounds ?? new Rectangle();
    return part?.fan ? ShapeUtil.calcRect(ShapeUtil.getShapePointsFan(part.fan, true)) : new Rectangle();
  }

  /** Keeps the hole in its place when what it is measured in had another size before, in mm. */
  scaleHoleData(hole: PartGlassHoleData, oldWidth: number, oldHeight: number): void {
    const { width, height } = this.getBounds(hole);
    const scale = (distance: number, size: number, old: number): number =>
      old > 0 ? MathUtil.float((distance * size) / old, 2) : distance;
    hole.left = scale(hole.left, width, oldWidth);
    hole.right = scale(hole.right, width, oldWidth);
    hole.top = scale(hole.top, height, oldHeight);
    hole.bottom = scale(hole.bottom, height, oldHeight);
  }
}
