import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';

/** A shorter stroke is no mullion, in mm. */
const SHORTEST = 40;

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
}
