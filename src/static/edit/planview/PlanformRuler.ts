import type { PlanformRulerData } from '@edit/document/rulers/PlanformRulerData';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Figure, sizeOfText } from './Figure';
import { PlanformText } from './PlanformText';

const SIZE = 14 * PlanformText.SCALE;
/** From what is measured to the end of the ruler, and to its line. */
export const REACH = 160;
const LINE = REACH / 2;

/** A size between two places, drawn on the left of the way from one to the other: for a frame, outside. */
export class PlanformRuler extends Figure {
  /** @param value what it reads, in mm */
  constructor(
    private readonly data: PlanformRulerData,
    start: PointLike,
    end: PointLike,
    value: number,
  ) {
    super();
    data.anchorX = start.x;
    data.anchorY = start.y;
    this.rotation = Point2DUtil.angle(start, end);
    this.updateOffset();
    this.draw(Point2DUtil.distance(start, end), String(MathUtil.float(value, 2)));
  }

  /** Puts it where its record says. */
  updateOffset(): void {
    const { anchorX: x, anchorY: y, offset } = this.data;
    this.moveTo(Point2DUtil.offset({ x, y }, this.rotation + Math.PI / 2, offset));
  }

  private draw(length: number, label: string): void {
    const look = { width: 4, color: PlanformText.INK };
    const { width } = sizeOfText(label, SIZE);
    const gap = (length - width) / 2 - 20;
    for (const x of [0, length])
      this.line(
        [
          { x, y: 0 },
          { x, y: -REACH },
        ],
        look,
      );
    for (const [tip, way] of [
      [0, 1],
      [length, -1],
    ] as const) {
      this.line(
        [
          { x: tip, y: -LINE },
          { x: tip + way * Math.max(gap, 0), y: -LINE },
        ],
        look,
      );
      this.line(
        [
          { x: tip + way * 30, y: -LINE - 10 },
          { x: tip, y: -LINE },
          { x: tip + way * 30, y: -LINE + 10 },
        ],
        look,
      );
    }
    this.letter({ text: label, at: { x: length / 2, y: -LINE }, size: SIZE, color: PlanformText.INK });
  }
}
