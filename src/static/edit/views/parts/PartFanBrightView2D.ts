import { PartFanView2D } from './PartFanView2D';
import { quarterBox } from './quarterBox';

/** A fixed light: three slanting strokes. */
export class PartFanBrightView2D extends PartFanView2D {
  protected override drawSymbol(): void {
    const { shapeBounds, shapeCenter } = this.fan;
    if (!shapeBounds || !shapeCenter) return;
    const { width, height } = quarterBox(shapeBounds);
    const half = Math.min(width, height) / 2;
    const short = half / 2;
    this.shape.position.copyFrom(shapeCenter);
    this.shape.angle = 45;
    this.shape.moveTo(-half, 0).lineTo(half, 0);
    this.shape.moveTo(-short, -short).lineTo(short, -short);
    this.shape.moveTo(-short, short).lineTo(short, short);
    this.shape.hairline();
  }
}
