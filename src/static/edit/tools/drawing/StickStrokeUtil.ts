import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { type AddStick, StickUtil } from '@edit/document/mullions/StickUtil';
import { StickAddAllCommand } from '@edit/edits/mullions/StickAddAllCommand';
import type { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';

/** A shorter stroke is no mullion, in mm. */
const SHORTEST = 40;
/** One stroke adds at most so many mullions. */
const MOST = 10;

export type Crossing = AddStick<StickAddCommand>;

/** A stroke drawn across openings. */
export interface Stroke {
  readonly line: Line2D;
  readonly ends: readonly [Point, Point];
}

/** Mullions from a stroke across the design. */
export class StickStrokeUtil extends NoInstance {
  /** Level and upright mullions run straight through the place where the stroke ends. */
  static findStroke({ shape }: SchemeStickData, from: PointLike, to: PointLike): Stroke | null {
    if (Point.distance(from, to) <= SHORTEST) return null;
    const [a, b] = [new Point(from.x, from.y), new Point(to.x, to.y)];
    if (shape === 'line_h') a.y = b.y;
    if (shape === 'line_v') a.x = b.x;
    if (a.x === b.x && a.y === b.y) return null; // drawn across the way that the mullion runs
    const ends = [a, b].sort((p, q) => p.x - q.x || p.y - q.y) as [Point, Point];
    return { line: new Line2D(a, b), ends };
  }

  /** Every mullion that the stroke would add, in order. */
  static findCrossings({ ends, line }: Stroke, scheme: SchemeStickData): Crossing[] {
    const found: Crossing[] = [];
    const used: Point[] = [];
    while (found.length < MOST) {
      const next = StickUtil.getAddStickCommand(line, ends, used, scheme) as Crossing | null;
      if (!next) break;
      found.push(next);
      used.push(Point.interpolate(next.sp, next.ep, 0.5));
    }
    return found;
  }

  /** Adds them all in one step; none when the stroke crosses nothing that can be divided. */
  static createCommand(stroke: Stroke, scheme: SchemeStickData): StickAddAllCommand | null {
    const first = StickUtil.getAddStickCommand(stroke.line, stroke.ends, [], scheme) as Crossing | null;
    if (!first) return null;
    const middle = Point.interpolate(first.sp, first.ep, 0.5);
    return new StickAddAllCommand(first.cmd, stroke.line, stroke.ends, [middle], scheme);
  }
}
