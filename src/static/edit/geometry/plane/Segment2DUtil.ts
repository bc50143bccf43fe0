import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '../MathUtil';
import { computed } from './computed';
import { Line2D } from './Line2D';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';

/** Square of the distance in mm that a point on the line may be off by rounding. */
const FLAT = 1e-18;

/** Segments given by their ends. */
export class Segment2DUtil extends NoInstance {
  /**
   * The point where the segments cross or touch; null also for parallel ones, whether they overlap or not. The tolerance
   * of that test applies to an area: the cross product of the segments.
   */
  static intersect(p1: PointLike, p2: PointLike, q1: PointLike, q2: PointLike, digits = -1): Point | null {
    const ux = p2.x - p1.x;
    const uy = p2.y - p1.y;
    const vx = q2.x - q1.x;
    const vy = q2.y - q1.y;
    const area = ux * vy - uy * vx;
    if (area === 0 || MathUtil.isZero(area, digits)) return null;
    const wx = q1.x - p1.x;
    const wy = q1.y - p1.y;
    const share = (wx * vy - wy * vx) / area;
    // A level or upright segment gives its own coordinate, free of rounding.
    const hit = new Point(vx === 0 ? q1.x : p1.x + share * ux, vy === 0 ? q1.y : p1.y + share * uy);
    const close = computed(digits);
    return Point2DUtil.between(hit, p1, p2, close) && Point2DUtil.between(hit, q1, q2, close) ? hit : null;
  }

  /** The foot of the perpendicular from p; with clamp the nearer end when it falls outside. */
  static nearest(a: PointLike, b: PointLike, p: PointLike, clamp = true): Point {
    const u = b.x - a.x;
    const v = b.y - a.y;
    const square = u * u + v * v;
    if (square === 0) return new Point(a.x, a.y);
    const share = ((p.x - a.x) * u + (p.y - a.y) * v) / square;
    if (clamp && share <= 0) return new Point(a.x, a.y);
    if (clamp && share >= 1) return new Point(b.x, b.y);
    return new Point(a.x + share * u, a.y + share * v);
  }

  /**
   * True when the segments cross. With touching, also when an end of one lies on the line of the other.
   */
  static nexus(p1: PointLike, p2: PointLike, q1: PointLike, q2: PointLike, touching = false, digits = -1): boolean {
    const aboutP = Segment2DUtil.side(p1, p2, q1, digits) * Segment2DUtil.side(p1, p2, q2, digits);
    const aboutQ = Segment2DUtil.side(q1, q2, p1, digits) * Segment2DUtil.side(q1, q2, p2, digits);
    return (aboutP < 0 && aboutQ < 0) || (touching && aboutP * aboutQ === 0);
  }

  /** Whether p lies on the segment. */
  static nexusPoint(a: PointLike, b: PointLike, p: PointLike, digits = -1): boolean {
    return Segment2DUtil.__onLine(a, b, p, digits) && Point2DUtil.between(p, a, b, computed(digits));
  }

  /** Whether p lies on the line through a and b; for equal points, any p does. */
  static __onLine(a: PointLike, b: PointLike, p: PointLike, digits = -1): boolean {
    const u = b.x - a.x;
    const v = b.y - a.y;
    const length = Math.sqrt(u * u + v * v);
    // Measured from a, not from the origin: far out, the line's own coefficients would lose digits. Signed as a line's.
    const distance = length === 0 ? 0 : ((u > 0 ? 1 : -1) * (u * (p.y - a.y) - v * (p.x - a.x))) / length;
    return MathUtil.isZero(distance, computed(digits));
  }

  /** The perpendicular bisector. */
  static pebi(a: PointLike, b: PointLike, digits = -1): Line2D {
    const middle = new Point((a.x + b.x) / 2, (a.y + b.y) / 2);
    if (MathUtil.equal(a.y, b.y, digits)) return new Line2D(1, 0, -middle.x);
    return new Line2D(middle, (a.x - b.x) / (b.y - a.y));
  }

  /**
   * 1 when a, b, p turn counter-clockwise on the canvas, -1 clockwise, 0 on one line. The tolerance applies to twice the
   * area of the triangle, so it grows with the length of a b.
   */
  static side(a: PointLike, b: PointLike, p: PointLike, digits = -1): -1 | 0 | 1 {
    const u = b.x - a.x;
    const v = b.y - a.y;
    const area = v * (p.x - a.x) - u * (p.y - a.y);
    if (digits < 0 && area * area < FLAT * (u * u + v * v)) return 0;
    return MathUtil.normal(area, true, digits);
  }
}
