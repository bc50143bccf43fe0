import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import { PartFanView2D } from './PartFanView2D';
import { quarterBox } from './quarterBox';

/** How much of the way to the nearest bar the strokes may take. */
const REACH = 0.75;

/** A fixed light: three slanting strokes. */
export class PartFanBrightView2D extends PartFanView2D {
  protected override drawSymbol(bounds: Rectangle, centroid: Point): void {
    const { width, height } = quarterBox(bounds);
    const { area } = this.fan;
    // In the middle of the glass, above its name; bars may cover more of the opening on one side.
    const center = area && AreaUtil.isRectangle(area) ? RectangleUtil.getCenter(bounds) : centroid;
    // The middle of an L-shaped pane lies beside its inner corner.
    const pane = PartUtil.retrieveFillInFan(this.fan)?.shapePoints;
    const half = Math.min(width / 2, height / 2, pane ? REACH * distance(pane, center) : Infinity);
    const short = half / 2;
    this.shape.position.copyFrom(center);
    this.shape.angle = 45;
    this.shape.isMark = true;
    this.shape.moveTo(-half, 0).lineTo(half, 0);
    this.shape.moveTo(-short, -short).lineTo(short, -short);
    this.shape.moveTo(-short, short).lineTo(short, short);
    this.shape.hairline(0x000000, 1, true); // else each would look as if it had a weight of its own
  }
}

/** From a point to the nearest side of an outline. */
function distance(outline: readonly PointLike[], point: PointLike): number {
  const feet = outline.map((start, i) => Segment2DUtil.nearest(start, outline[(i + 1) % outline.length]!, point));
  return Math.min(...feet.map((foot) => Point.distance(foot, point)));
}
