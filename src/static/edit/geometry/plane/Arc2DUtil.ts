import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathConsts } from '../MathConsts';
import { MathUtil } from '../MathUtil';
import type { Arc2D } from './Arc2D';
import { Circle2DUtil } from './Circle2DUtil';
import { computed } from './computed';
import { Ellipse2DUtil } from './Ellipse2DUtil';
import type { Line2D } from './Line2D';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';
import type { Vector2D } from './Vector2D';

const { PI2 } = MathConsts;
/** A point this near to the circle, in mm, lies on the arc, whatever the tolerance. */
const BAND = 2;
/** Half of the third digit, to which directions on an arc are compared. */
const SAME_ANGLE = 0.0005;
/** Half of the sixth digit, within which a direction is that of the start. */
const START = 0.0000005;
/** Share of a step that rounding may leave over at the end of an arc. */
const REST = 1e-9;
/** Points on one arc: one every 5 mm up to 10 m. A damaged plan may have one of many kilometres. */
const MOST = 2000;

/** Arcs. Searches without a result answer null. */
export class Arc2DUtil extends NoInstance {
  static Length(arc: Arc2D): number {
    return arc.__a * Math.abs(arc.__radianEnd - arc.__radianStart);
  }

  /** The point of the arc nearest to p; the arc's middle for its centre. */
  static nearest(arc: Arc2D, p: PointLike, digits = -1): Point {
    if (Point2DUtil.equal(arc.__center, p, digits)) {
      return Point2DUtil.offset(arc.__center, (arc.__radianStart + arc.__radianEnd) / 2, arc.__a);
    }
    const direction = Point2DUtil.angle(arc.__center, p);
    const turn = turnTo(arc, direction);
    const beyond = turn - turnTo(arc, arc.__radianEnd);
    if (beyond <= 0) return Point2DUtil.offset(arc.__center, direction, arc.__a);
    return beyond < PI2 - turn ? arc.end : arc.start;
  }

  static distance(arc: Arc2D, p: PointLike, digits = -1): number {
    return Point.distance(Arc2DUtil.nearest(arc, p, digits), p);
  }

  /** Whether p lies on the arc, give or take 2 mm across it. */
  static nexusPoint(arc: Arc2D, p: PointLike, digits = -1): boolean {
    return Math.abs(Point.distance(arc.__center, p) - arc.__a) < BAND && Arc2DUtil.__between(arc, p, digits);
  }

  /** Where the arc has the height y. */
  static evalX(arc: Arc2D, y: number, digits = -1): number[] | null {
    const found = Ellipse2DUtil.evalX(arc, y, digits).filter((x) => Arc2DUtil.__between(arc, { x, y }, digits));
    return found.length > 0 ? found : null;
  }

  /** Where the arc meets the upright line at x. */
  static evalY(arc: Arc2D, x: number, digits = -1): number[] | null {
    const found = Ellipse2DUtil.evalY(arc, x, digits).filter((y) => Arc2DUtil.__between(arc, { x, y }, digits));
    return found.length > 0 ? found : null;
  }

  static intersect(arc1: Arc2D, arc2: Arc2D, digits = -1): Point[] | null {
    return onArc(arc2, onArc(arc1, Circle2DUtil.intersect(arc1, arc2, digits), digits), digits);
  }

  static intersectLine(arc: Arc2D, l: Line2D, digits = -1): Point[] | null {
    return onArc(arc, Ellipse2DUtil.intersectLine(arc, l, digits), digits);
  }

  /** Where the arc meets the segment. */
  static intersectVector(arc: Arc2D, v: Vector2D, digits = -1): Point[] | null {
    const hits = Ellipse2DUtil.intersectLine(arc, v, digits);
    const onSegment = hits.filter((hit) => Point2DUtil.between(hit, v.__start, v.__end, computed(digits)));
    return onArc(arc, onSegment, digits);
  }

  /**
   * Points every `wanted` mm from the start on, further apart on an enormous arc. The end is left out, unless there is
   * but one other point.
   */
  static points(arc: Arc2D, wanted = 5): Point[] {
    const length = Arc2DUtil.Length(arc);
    if (!(length > 0)) return [];
    const points = [arc.start];
    if (wanted > 0) {
      const step = Math.max(wanted, length / MOST);
      const turn = ((arc.__radianEnd - arc.__radianStart) * step) / length;
      const count = length / step - REST;
      for (let i = 1; i < count; i++) {
        points.push(Point2DUtil.offset(arc.__center, arc.__radianStart + i * turn, arc.__a));
      }
    }
    if (points.length === 1) points.push(arc.end);
    return points;
  }

  /** Whether p, seen from the centre, lies in the arc's direction, however far out. */
  static __between(arc: Arc2D, p: PointLike, digits = -1): boolean {
    if (Point2DUtil.equal(p, arc.__start, digits) || Point2DUtil.equal(p, arc.__end, digits)) return true;
    const turn = turnTo(arc, Point2DUtil.angle(arc.__center, p));
    // On a flat arch, with its radius of many metres, the angle alone would let points far beyond the ends pass.
    const close = Math.min(SAME_ANGLE, BAND / arc.__a);
    return turn < turnTo(arc, arc.__radianEnd) + close || turn > PI2 - close;
  }

  /** How far the arc turns in its own sense until it comes to the direction of p: its start is 0, also a trace before. */
  static __turn(arc: Arc2D, p: PointLike): number {
    const turn = turnTo(arc, Point2DUtil.angle(arc.__center, p));
    return turn > PI2 - START ? 0 : turn;
  }
}

/** From the arc's start to the direction, in the arc's own sense. */
function turnTo(arc: Arc2D, direction: number): number {
  const start = arc.__radianStart;
  return MathUtil.moduloAngle(arc.__clockwise ? start - direction : direction - start, true);
}

function onArc(arc: Arc2D, points: Point[] | null, digits: number): Point[] | null {
  const found = points?.filter((p) => Arc2DUtil.__between(arc, p, digits));
  return found?.length ? found : null;
}
