import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '../MathUtil';
import { computed } from './computed';
import type { Line2D } from './Line2D';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';
import type { RectangleLike } from './Rectangle';
import { Vector2D } from './Vector2D';

/** Infinite lines; a vector counts as the line through its ends. */
export class Line2DUtil extends NoInstance {
  /** Signed: positive below the line on the canvas, and right of an upright one that points down. */
  static distance(l: Line2D, p: PointLike, signed = false): number {
    const distance = (l.__B > 0 ? 1 : -1) * distanceTo(l, p);
    return signed ? distance : Math.abs(distance);
  }

  /** The x at height y; infinite on a level line. */
  static evalX(l: Line2D, y: number): number {
    return l.__A === 0 ? Infinity : -(l.__B * y + l.__C) / l.__A + 0;
  }

  /** The y at x; infinite on an upright line. */
  static evalY(l: Line2D, x: number): number {
    return l.__B === 0 ? Infinity : -(l.__A * x + l.__C) / l.__B + 0;
  }

  /** Null for parallel lines; the tolerance applies to the determinant of their coefficients. */
  static intersect(l1: Line2D, l2: Line2D, digits = -1): Point | null {
    const det = l1.__A * l2.__B - l2.__A * l1.__B;
    if (det === 0 || MathUtil.isZero(det, digits)) return null;
    // Along a segment, if there is one: the lines' own intercepts may lie far out and cost digits.
    if (l2 instanceof Vector2D) return along(l2, -Line2DUtil.__formula(l1, l2.__start.x, l2.__start.y) / det);
    if (l1 instanceof Vector2D) return along(l1, Line2DUtil.__formula(l2, l1.__start.x, l1.__start.y) / det);
    return new Point((l1.__B * l2.__C - l2.__B * l1.__C) / det, (l2.__A * l1.__C - l1.__A * l2.__C) / det);
  }

  /** Where the line meets the segment, else null. */
  static intersectSegment(l: Line2D, p1: PointLike, p2: PointLike, digits = -1): Point | null {
    const det = l.__A * (p2.x - p1.x) + l.__B * (p2.y - p1.y);
    if (det === 0 || MathUtil.isZero(det, digits)) return null;
    const share = -Line2DUtil.__formula(l, p1.x, p1.y) / det;
    const hit = Point.interpolate(p2, p1, share);
    return Point2DUtil.between(hit, p1, p2, computed(digits)) ? hit : null;
  }

  /** The foot of the perpendicular from p. */
  static nearest(l: Line2D, p: PointLike): Point {
    const square = Line2DUtil.__caculateA2_B2(l);
    if (square === 0) return new Point(p.x, p.y);
    const share = Line2DUtil.__formula(l, p.x, p.y) / square;
    return new Point(p.x - share * l.__A, p.y - share * l.__B);
  }

  /** The same foot, exactly on a level or upright line. */
  static projectPoint(l: Line2D, p: PointLike): Point {
    if (l.__B === 0 && l.__A !== 0) return new Point(Line2DUtil.evalX(l, 0), p.y);
    if (l.__A === 0 && l.__B !== 0) return new Point(p.x, Line2DUtil.evalY(l, 0));
    return Line2DUtil.nearest(l, p);
  }

  /** 1 when the lines cross, 0 when they are one line, -1 when they are parallel and apart. */
  static nexus(l1: Line2D, l2: Line2D, digits = -1): -1 | 0 | 1 {
    const close = computed(digits);
    const upright = MathUtil.isZero(l1.__B, digits) && MathUtil.isZero(l2.__B, digits);
    const parallel = upright || MathUtil.equal(l1.k, l2.k, close);
    // Slopes of steep lines differ widely for the least turn, so these are also compared as seen from the y axis.
    const aligned = parallel || MathUtil.equal(l1.__B / l1.__A, l2.__B / l2.__A, close);
    if (aligned && MathUtil.equal(gap(l1, l2), 0, digits < 0 ? 2 : digits)) return 0;
    return parallel ? -1 : 1;
  }

  /** 0 when p lies on the line, else the sign of its distance. */
  static nexusPoint(l: Line2D, p: PointLike, digits = -1): -1 | 0 | 1 {
    return MathUtil.normal(Line2DUtil.distance(l, p, true), true, computed(digits));
  }

  /** Whether they meet: 1 in one point, 0 all along the segment, -1 nowhere. */
  static nexusSegment(l: Line2D, p1: PointLike, p2: PointLike, digits = -1): -1 | 0 | 1 {
    const side1 = MathUtil.normal(Line2DUtil.__formula(l, p1.x, p1.y), true, digits);
    const side2 = MathUtil.normal(Line2DUtil.__formula(l, p2.x, p2.y), true, digits);
    if (side1 === 0 && side2 === 0) return 0;
    return side1 === side2 ? -1 : 1;
  }

  /** Two points of the line; with a rectangle, those where it crosses the border, none when it misses. */
  static list2p(l: Line2D, rect?: RectangleLike | null): Point[] {
    const { __A: A, __B: B } = l;
    if (A === 0 && B === 0) return [];
    if (!rect) {
      if (A === 0) return [new Point(0, Line2DUtil.evalY(l, 0)), new Point(1, Line2DUtil.evalY(l, 0))];
      if (B === 0) return [new Point(Line2DUtil.evalX(l, 0), 0), new Point(Line2DUtil.evalX(l, 0), 1)];
      return [new Point(0, Line2DUtil.evalY(l, 0)), new Point(Line2DUtil.evalX(l, 0), 0)];
    }
    const { left, right, top, bottom } = rect;
    const sides = B === 0 ? [] : [left, right].map((x) => new Point(x, Line2DUtil.evalY(l, x)));
    const ends = A === 0 ? [] : [top, bottom].map((y) => new Point(Line2DUtil.evalX(l, y), y));
    return [
      ...sides.filter((p) => MathUtil.between(p.y, top, bottom)),
      ...ends.filter((p) => MathUtil.between(p.x, left, right)),
    ];
  }

  static __caculateA2_B2(l: Line2D): number {
    return l.__A * l.__A + l.__B * l.__B;
  }

  /** A x + B y + C; of a segment measured from its start, since far out the coefficients would lose digits. */
  static __formula(l: Line2D, x: number, y: number): number {
    if (l instanceof Vector2D) return l.__u * (y - l.__start.y) - l.__v * (x - l.__start.x);
    return l.__A * x + l.__B * y + l.__C;
  }
}

const along = (v: Vector2D, share: number): Point =>
  new Point(v.__start.x + share * v.__u, v.__start.y + share * v.__v);

/** A vector of length 0 is no line: 0 = 0 holds everywhere, so every point is as good as on it. */
function distanceTo(l: Line2D, p: PointLike): number {
  const square = Line2DUtil.__caculateA2_B2(l);
  return square === 0 ? 0 : Line2DUtil.__formula(l, p.x, p.y) / Math.sqrt(square);
}

/** How far apart two aligned lines are: of segments, how far the shorter one strays from the line of the longer. */
function gap(l1: Line2D, l2: Line2D): number {
  const square1 = Line2DUtil.__caculateA2_B2(l1);
  const square2 = Line2DUtil.__caculateA2_B2(l2);
  if (square1 === 0 || square2 === 0) return Infinity;
  const v1 = l1 instanceof Vector2D;
  const v2 = l2 instanceof Vector2D;
  if (v2 && (!v1 || square2 <= square1)) return strayed(l1, l2);
  if (v1) return strayed(l2, l1);
  const sameWay = l1.__A * l2.__A + l1.__B * l2.__B > 0 ? 1 : -1;
  return Math.abs(l1.__C / Math.sqrt(square1) - (sameWay * l2.__C) / Math.sqrt(square2));
}

function strayed(from: Line2D, v: Vector2D): number {
  return Math.max(Math.abs(distanceTo(from, v.__start)), Math.abs(distanceTo(from, v.__end)));
}
