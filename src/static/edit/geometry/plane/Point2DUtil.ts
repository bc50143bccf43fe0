import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '../MathUtil';
import { Point } from './Point';
import type { PointLike } from './Point';

const ORIGIN: Readonly<PointLike> = { x: 0, y: 0 };

export class Point2DUtil extends NoInstance {
  /** The direction from a to b in radians, in (-PI, PI]; a growing angle turns clockwise on the canvas. */
  static angle(a: PointLike, b: PointLike): number {
    return Math.atan2(b.y - a.y, b.x - a.x);
  }

  /** Whether p lies in the upright box spanned by a and b, border included. */
  static between(p: PointLike, a: PointLike, b: PointLike, digits = -1): boolean {
    return MathUtil.between(p.x, a.x, b.x, digits) && MathUtil.between(p.y, a.y, b.y, digits);
  }

  /** The point of the box spanned by a and b that is nearest to p. */
  static clamp(p: PointLike, a: PointLike, b: PointLike): Point {
    return new Point(MathUtil.clamp(p.x, a.x, b.x), MathUtil.clamp(p.y, a.y, b.y));
  }

  static equal(a: PointLike, b: PointLike, digits = -1): boolean {
    return MathUtil.equal(a.x, b.x, digits) && MathUtil.equal(a.y, b.y, digits);
  }

  static distance(a: PointLike, b: PointLike): number {
    return Point.distance(a, b);
  }

  /** The fraction counts from b to a: 1 gives a, 0 gives b. */
  static interpolate(a: PointLike, b: PointLike, fraction: number): Point {
    return Point.interpolate(a, b, fraction);
  }

  static offset(p: PointLike, angle: number, length: number): Point {
    return new Point(p.x + length * Math.cos(angle), p.y + length * Math.sin(angle));
  }

  static rotate(p: PointLike, angle: number, pivot: PointLike = ORIGIN): Point {
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const dx = p.x - pivot.x;
    const dy = p.y - pivot.y;
    return new Point(dx * cos - dy * sin + pivot.x, dx * sin + dy * cos + pivot.y);
  }

  static scale(p: PointLike, sx: number, sy: number): Point {
    return new Point(p.x * sx, p.y * sy);
  }

  /** Infinite for one point above the other, not a number for equal points. */
  static slope(a: PointLike, b: PointLike): number {
    return (b.y - a.y) / (b.x - a.x);
  }

  static __normal(x: number, zeroAsZero = false): -1 | 0 | 1 {
    if (x === 0 && zeroAsZero) return 0;
    return x < 0 ? -1 : 1;
  }
}
