import type { Point } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { PartFanView2D } from './PartFanView2D';
import { quarterBox } from './quarterBox';

/** Length of an arrowhead, in mm. */
const HEAD = 10;
/** Of the arrow and of the tick, as shares of the quarter box. */
const INSET = 0.1;

/** A sliding sash: a line with an arrowhead where it slides to. */
export abstract class PartFanSlideView2D extends PartFanView2D {
  /** 1 for an arrow to the right, -1 to the left, 0 for both ways. */
  protected abstract readonly way: -1 | 0 | 1;
  /** A tick at its start says that the sash is lifted first. */
  protected readonly lifted: boolean = false;

  protected override drawSymbol(bounds: Rectangle, { y }: Point): void {
    const { shape, way, lifted } = this;
    const { left, right, width, height } = quarterBox(bounds);
    const inset = lifted ? INSET * width : 0;
    const [from, to] = way < 0 ? [right - inset, left + inset] : [left + inset, right - inset];
    if (lifted) shape.moveTo(from, y).lineTo(from, y + INSET * height);
    shape.moveTo(from, y).lineTo(to, y);
    if (way) {
      const back = to - way * HEAD;
      shape
        .moveTo(back, y - HEAD)
        .lineTo(to, y)
        .lineTo(back, y + HEAD);
    }
    shape.hairline();
  }
}
