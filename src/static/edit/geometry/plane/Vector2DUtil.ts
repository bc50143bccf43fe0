import { NoInstance } from '@edit/framework/core/NoInstance';
import { Geom2DUtil } from './Geom2DUtil';
import type { Line2D } from './Line2D';
import { Line2DUtil } from './Line2DUtil';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Segment2DUtil } from './Segment2DUtil';
import { Vector2D } from './Vector2D';

export class Vector2DUtil extends NoInstance {
  /** From v to w, not reduced into one turn. */
  static angle(v: Vector2D, w: Vector2D): number {
    return w.angle - v.angle;
  }

  static crossProduct(v: Vector2D, w: Vector2D): number {
    return v.__u * w.__v - w.__u * v.__v;
  }

  static dotProduct(v: Vector2D, w: Vector2D): number {
    return v.__u * w.__u + v.__v * w.__v;
  }

  /** To the segment, not its line. Signed, it is 0 for every point of the line, beyond the ends too. */
  static distance(v: Vector2D, p: PointLike, signed = false): number {
    const distance = Point.distance(Vector2DUtil.nearest(v, p), p);
    return signed ? distance * Line2DUtil.nexusPoint(v, p) : distance;
  }

  /** The point of the segment nearest to p. */
  static nearest(v: Vector2D, p: PointLike): Point {
    return Segment2DUtil.nearest(v.__start, v.__end, p);
  }

  /** Where the segments cross or touch, else null. */
  static intersect(v: Vector2D, w: Vector2D): Point | null {
    return Segment2DUtil.intersect(v.__start, v.__end, w.__start, w.__end);
  }

  /** 1 when the segments cross or touch, 0 when one lies on the other's line, -1 without contact. */
  static nexus(v: Vector2D, w: Vector2D, digits = -1): -1 | 0 | 1 {
    const nexus = Line2DUtil.nexusSegment(v, w.__start, w.__end, digits);
    return nexus === 1 ? Line2DUtil.nexusSegment(w, v.__start, v.__end, digits) : nexus;
  }

  /** The vector's shadow on the line. */
  static project(v: Vector2D, l: Line2D): Vector2D {
    return new Vector2D(Line2DUtil.nearest(l, v.__start), Line2DUtil.nearest(l, v.__end));
  }

  /** A copy made longer at its ends; negative amounts shorten. */
  static stretch(v: Vector2D, atStart = 0, atEnd = 0): Vector2D {
    const { __start: start, __end: end, __length: length } = v;
    const x = length > 0 ? v.__u / length : 1;
    const y = length > 0 ? v.__v / length : 0;
    return new Vector2D(start.x - x * atStart, start.y - y * atStart, end.x + x * atEnd, end.y + y * atEnd);
  }

  /** Changes the vector: from the origin, 1 long. */
  static unit(v: Vector2D): void {
    Geom2DUtil.move(v, -v.__start.x, -v.__start.y);
    v.length = 1;
  }

  /**
   * Points along the vector, its margins left out.
   * @param step share of the vector's length, 0 < step <= 1
   */
  static getPoints(v: Vector2D, step: number, fromStart = 0, fromEnd = 0): Point[] {
    const { __start: start, __end: end, __length: length } = v;
    if (length <= 0) return [start.clone()];
    if (length <= fromStart + fromEnd) return [Point.interpolate(end, start, fromStart / (fromStart + fromEnd))];
    const points: Point[] = [];
    if (!(step > 0 && step <= 1)) return points;
    const last = 1 - fromEnd / length;
    const first = fromStart / length;
    // The last point is the end of the range itself, not a neighbour of it that rounding has left over.
    for (let i = 0; first + i * step < last - NEAR; i++) points.push(Point.interpolate(end, start, first + i * step));
    points.push(Point.interpolate(end, start, last));
    return points;
  }

  static __calculateBX_AY(l: Line2D, p: PointLike): number {
    return l.__B * p.x - l.__A * p.y;
  }
}

const NEAR = 1e-9;
