import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '../MathUtil';
import { computed } from './computed';
import type { Ellipse2D } from './Ellipse2D';
import type { Line2D } from './Line2D';
import { Line2DUtil } from './Line2DUtil';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';
import { Rectangle } from './Rectangle';
import type { Vector2D } from './Vector2D';

/** Below this share of the radius squared a line touches the ellipse: rounding of a double, no tolerance. */
const NOISE = 1e-12;

/** Whole ellipses and circles; an arc counts as its whole circle. */
export class Ellipse2DUtil extends NoInstance {
  static readonly PERIMETER_C = 11.2936433416319;

  static acreage(e: Ellipse2D): number {
    return Math.PI * e.__a * e.__b;
  }

  static bounds(e: Ellipse2D): Rectangle {
    const cos = Math.cos(e.__angle);
    const sin = Math.sin(e.__angle);
    const w = Math.hypot(e.__a * cos, e.__b * sin);
    const h = Math.hypot(e.__a * sin, e.__b * cos);
    return new Rectangle(e.__h - w, e.__k - h, 2 * w, 2 * h);
  }

  /** Where the ellipse has the height y: none, one or two values, the larger first. */
  static evalX(e: Ellipse2D, y: number, digits = -1): number[] {
    return Ellipse2DUtil.__meet(e, 0, 1, e.__k - y, digits).map((p) => p.x);
  }

  /** The same for the upright line at x. */
  static evalY(e: Ellipse2D, x: number, digits = -1): number[] {
    return Ellipse2DUtil.__meet(e, 1, 0, e.__h - x, digits).map((p) => p.y);
  }

  /** None, one (touching) or two points; the one with the larger x first, on an upright line the one with the larger y. */
  static intersectLine(e: Ellipse2D, l: Line2D, digits = -1): Point[] {
    return Ellipse2DUtil.__meet(e, l.__A, l.__B, Line2DUtil.__formula(l, e.__h, e.__k), digits);
  }

  static intersectSegment(e: Ellipse2D, p1: PointLike, p2: PointLike): Point[] {
    const A = p1.y - p2.y;
    const B = p2.x - p1.x;
    const hits = Ellipse2DUtil.__meet(e, A, B, A * (e.__h - p1.x) + B * (e.__k - p1.y), -1);
    return hits.filter((hit) => Point2DUtil.between(hit, p1, p2, computed(-1)));
  }

  static intersectVector(e: Ellipse2D, v: Vector2D): Point[] {
    return Ellipse2DUtil.intersectSegment(e, v.__start, v.__end);
  }

  static perimeter(e: Ellipse2D): number {
    const sum = e.__a + e.__b;
    if (sum === 0) return 0;
    const lambda = Math.abs(e.__a - e.__b) / sum;
    const square = 3 * lambda ** 2;
    const rest = Ellipse2DUtil.PERIMETER_C * lambda ** (14.233 + 13.981 * lambda ** 6.42);
    return Math.PI * sum * (1 + square / (10 + Math.sqrt(4 - square)) + rest);
  }

  /** The point of the ellipse in a direction from its centre. */
  static point(e: Ellipse2D, angle: number): Point {
    const turned = angle - e.__angle;
    const length = (e.__a * e.__b) / Math.hypot(e.__b * Math.cos(turned), e.__a * Math.sin(turned)) || 0;
    return Point2DUtil.offset(e.__center, angle, length);
  }

  /**
   * Where the ellipse meets A x + B y + C = 0, with x and y measured from its centre. Solved on the unit circle, into
   * which the ellipse's axes turn and shrink the plane; steep lines then need no care of their own.
   */
  static __meet(e: Ellipse2D, A: number, B: number, C: number, digits: number): Point[] {
    const { __a: a, __b: b } = e;
    const normal = Math.hypot(A, B);
    if (normal === 0) return [];
    const cos = Math.cos(e.__angle);
    const sin = Math.sin(e.__angle);
    const p = a * (A * cos + B * sin);
    const q = b * (B * cos - A * sin);
    const reach = Math.hypot(p, q);
    // An ellipse that is only a point, or a line seen from its side.
    if (reach === 0) return MathUtil.isZero(C / normal, digits) ? [e.__center.clone()] : [];

    const off = -C / reach;
    const rest = (1 - off) * (1 + off);
    // The tolerance applies to the discriminant, a sixth power of lengths.
    const touching = Math.abs(rest) < NOISE || MathUtil.isZero(4 * (a * b * (reach / normal)) ** 2 * rest, digits);
    if (rest < 0 && !touching) return [];
    const half = touching ? 0 : Math.sqrt(rest);
    const at = (side: number): Point => {
      const u = (a * (off * p - side * half * q)) / reach;
      const v = (b * (off * q + side * half * p)) / reach;
      // A level or upright line gives its own coordinate, free of rounding.
      const x = B === 0 ? -C / A : u * cos - v * sin;
      const y = A === 0 ? -C / B : u * sin + v * cos;
      return new Point(e.__h + x, e.__k + y);
    };
    if (touching) return [at(0)];
    const [one, other] = [at(1), at(-1)];
    const ordered = MathUtil.isZero(B, digits) ? one.y > other.y : one.x > other.x;
    return ordered ? [one, other] : [other, one];
  }
}
