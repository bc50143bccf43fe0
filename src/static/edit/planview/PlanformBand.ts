import type { ElevationArc } from '@edit/document/frames/PartFrameData';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { boxCorners } from './Figure';

/** Between points of a line that is bent, in mm. */
const STEP = 100;

/**
 * The strip that a frame is seen as from above. x runs along the frame from its left end, y across it from the indoor
 * face at 0 to the outdoor face below; a frame that is curved in plan bends both. In mm.
 */
export class PlanformBand {
  readonly isArc: boolean;
  /** 1 bulges outward, -1 into the room. */
  private readonly side: 1 | -1;
  /** Around which the frame is bent. */
  private readonly origin: PointLike = { x: 0, y: 0 };
  private readonly angle: number;

  constructor(
    readonly width: number,
    arc: Readonly<ElevationArc> | null = null,
  ) {
    this.angle = arc?.angle ?? 0;
    this.side = arc?.reverse === -1 ? -1 : 1;
    this.isArc = this.angle > 0 && width > 0;
    if (!this.isArc) return;
    const { chordHeight, radius } = ArcMathUtil.calcArc5(width, this.angle);
    this.origin = { x: width / 2, y: this.side * (radius - chordHeight) };
  }

  /** Where a point of the straight strip lies. */
  place(point: PointLike): PointLike {
    if (!this.isArc) return point;
    const start = Point2DUtil.rotate({ x: 0, y: point.y }, (-this.side * this.angle) / 2);
    return Point2DUtil.rotate(start, (this.side * this.angle * point.x) / this.width, this.origin);
  }

  /** Which way the strip runs at x, in radians. */
  directionAt(x: number): number {
    return this.isArc ? this.side * this.angle * (x / this.width - 0.5) : 0;
  }

  /** A line or outline of the straight strip, bent along with it. */
  trace(points: readonly PointLike[], closed = false): PointLike[] {
    if (!this.isArc) return [...points];
    const ends = closed ? [...points, points[0]!] : points;
    const bent = ends.slice(1).flatMap((end, i) => {
      const start = ends[i]!;
      const count = Math.max(1, Math.ceil(Math.abs(end.x - start.x) / STEP));
      return Array.from({ length: count }, (_, k) => this.place(Point2DUtil.interpolate(end, start, k / count)));
    });
    return closed ? bent : [...bent, this.place(points.at(-1)!)];
  }

  traceBox(box: Rectangle): PointLike[] {
    return this.trace(boxCorners(box), true);
  }
}
