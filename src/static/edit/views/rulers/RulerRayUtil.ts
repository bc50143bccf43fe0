import type { EdgeData } from '@edit/document/graph/EdgeData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import type { Point, PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';

/** How near a ray must pass an edge's end to meet it, in decimal digits. */
const DIGITS = 1;

/** Looks from a point in one direction for the sides of a frame. */
export class RulerRayUtil extends NoInstance {
  /** Where the ray meets the segment; null when it doesn't, or only at or behind its origin. */
  static intersectSegment(
    origin: PointLike,
    direction: PointLike,
    start: PointLike,
    end: PointLike,
    digits = DIGITS,
  ): Point | null {
    const ray = new Vector2D(origin, { x: origin.x + direction.x, y: origin.y + direction.y });
    const hit = Line2DUtil.intersectSegment(ray, start, end, digits);
    const ahead = hit && (hit.x - origin.x) * direction.x + (hit.y - origin.y) * direction.y;
    return ahead && ahead > 0 ? hit : null;
  }

  /** Where the ray meets the edges. */
  static hits(origin: PointLike, direction: PointLike, edges: readonly EdgeData[]): Point[] {
    return edges.flatMap(({ p1, p2 }) =>
      p1 && p2 ? (RulerRayUtil.intersectSegment(origin, direction, p1, p2) ?? []) : [],
    );
  }
}
