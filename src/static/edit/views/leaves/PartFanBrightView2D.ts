import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { PartFanView2D } from './PartFanView2D';
import { quarterBox } from './quarterBox';

/** A fixed light: three slanting strokes. */
export class PartFanBrightView2D extends PartFanView2D {
  protected override drawSymbol(bounds: Rectangle, center: Point): void {
    const { width, height } = quarterBox(bounds);
    const half = Math.min(width, height) / 2;
    const short = half / 2;
    this.shape.position.copyFrom(center);
    this.shape.angle = 45;
    this.shape.moveTo(-half, 0).lineTo(half, 0);
    this.shape.moveTo(-short, -short).lineTo(short, -short);
    this.shape.moveTo(-short, short).lineTo(short, short);
    this.shape.hairline(0x000000, 1, true); // else each would look as if it had a weight of its own
  }
}
