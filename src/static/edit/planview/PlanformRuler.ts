import type { PlanformRulerData } from '@edit/document/rulers/PlanformRulerData';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Figure, sizeOfText } from './Figure';
import { PlanformText } from './PlanformText';

/** From what is measured to the end of the ruler, in px of the picture. Its line runs half-way. */
export const REACH = 24;
/** Of its arrows, and between its text and its line, in px. */
const TIP = { length: 4, width: 1.5 };
const AIR = 3;

/** A size between two places, drawn on the left of the way from one to the other: for a frame, outside. */
export class PlanformRuler extends Figure {
  /**
   * @param value what it reads, in mm
   * @param pixel of the picture, in mm
   */
  constructor(
    private readonly data: PlanformRulerData,
    start: PointLike,
    end: PointLike,
    value: number,
    private readonly pixel: number,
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
    const { pixel } = this;
    const look = { width: pixel / 2, color: PlanformText.INK };
    const size = PlanformText.SIZE * pixel;
    const [reach, line] = [REACH * pixel, (REACH / 2) * pixel];
    const gap = (length - sizeOfText(label, size).width) / 2 - AIR * pixel;
    for (const x of [0, length])
      this.line(
        [
          { x, y: 0 },
          { x, y: -reach },
        ],
        look,
      );
    for (const [tip, way] of [
      [0, 1],
      [length, -1],
    ] as const) {
      this.line(
        [
          { x: tip, y: -line },
          { x: tip + way * Math.max(gap, 0), y: -line },
        ],
        look,
      );
      this.line(
        [
          { x: tip + way * TIP.length * pixel, y: -line - TIP.width * pixel },
          { x: tip, y: -line },
          { x: tip + way * TIP.length * pixel, y: -line + TIP.width * pixel },
        ],
        look,
      );
    }
    this.letter({ text: label, at: { x: length / 2, y: -line }, size, color: PlanformText.INK });
  }
}
