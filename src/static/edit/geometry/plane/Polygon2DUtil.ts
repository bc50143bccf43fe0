import { NoInstance } from '@edit/framework/core/NoInstance';
import { ArgumentInvalidError } from '@edit/framework/errors/errors';
import { MathConsts } from '../MathConsts';
import { MathUtil } from '../MathUtil';
import { computed } from './computed';
import type { Line2D } from './Line2D';
import { Line2DUtil } from './Line2DUtil';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';
import { Polygon2D } from './Polygon2D';
import { Rectangle } from './Rectangle';
import { Segment2DUtil } from './Segment2DUtil';
import { Vector2D } from './Vector2D';

type Points = readonly PointLike[];
/** What cuts a polygon: a line, or the two ends of a segment. */
type Cut = [line: Line2D] | [start: PointLike, end: PointLike];
/** Where a cut meets one edge, given the cut, the edge's ends and the tolerance. */
type Intersection<C extends Cut> = (
  ...args: [...cut: C, start: PointLike, end: PointLike, digits: number]
) => Point | null;

/** Sine below which two neighbouring edges run on one line: rounding of a double, no tolerance. */
const STRAIGHT = 1e-9;

export class Polygon2DUtil extends NoInstance {
  static acreage(polygon: Polygon2D): number {
    return Math.abs(Polygon2DUtil.__clockAcreage(polygon.__vertexes));
  }

  static bounds(polygon: Polygon2D): Rectangle {
    return Polygon2DUtil.__bounds(polygon.__vertexes);
  }

  /** As seen on the canvas, or with y upward. */
  static clockwise(polygon: Polygon2D, yDown = true): boolean {
    const acreage = Polygon2DUtil.__clockAcreage(polygon.__vertexes);
    return yDown ? acreage > 0 : acreage < 0;
  }

  /** The area, positive for points that run clockwise on the canvas. */
  static __clockAcreage(points: Points): number {
    const first = points[0];
    if (!first) return 0;
    let twice = 0;
    // Measured from the first point: far out, products of whole coordinates would lose digits.
    for (let i = 2; i < points.length; i++) {
      const p = points[i - 1]!;
      const q = points[i]!;
      twice += (p.x - first.x) * (q.y - first.y) - (q.x - first.x) * (p.y - first.y);
    }
    return twice / 2;
  }

  /**
   * One outline round two neighbours, counter-clockwise.
   * @returns null unless they share more than a point of an edge
   */
  static combine(a: Polygon2D, b: Polygon2D, optimise = true, digits = -1): Polygon2D | null {
    const as = counterClockwise(a);
    const bs = counterClockwise(b);
    const edgesB = bs.map((start, j) => new Vector2D(start, bs[(j + 1) % bs.length]!));
    for (let i = 0; i < as.length; i++) {
      const edge = new Vector2D(as[i]!, as[(i + 1) % as.length]!);
      const j = edgesB.findIndex((other) => Polygon2DUtil.__overlap(edge, other, digits));
      if (j < 0) continue;
      // The shared edge is run in opposite senses, so the whole way round b takes its place.
      const joined = [...as.slice(0, i + 1), ...bs.slice(j + 1), ...bs.slice(0, j + 1), ...as.slice(i + 1)];
      const points = joined.filter((p, k) => k === joined.length - 1 || !Point2DUtil.equal(p, joined[k + 1]!, digits));
      if (points.length > 1 && Point2DUtil.equal(points[0]!, points[points.length - 1]!, digits)) points.pop();
      return new Polygon2D(optimise ? Polygon2DUtil.__optimize(points) : points);
    }
    return null;
  }

  /** Whether two segments on one line share more than a point. */
  static __overlap(v: Vector2D, w: Vector2D, digits = -1): boolean {
    if (v.__length === 0 || w.__length === 0 || Line2DUtil.nexus(v, w, digits) !== 0) return false;
    const along = (p: PointLike): number => ((p.x - v.__start.x) * v.__u + (p.y - v.__start.y) * v.__v) / v.__length;
    const [from, to] = [along(w.__start), along(w.__end)];
    const shared = Math.min(v.__length, Math.max(from, to)) - Math.max(0, Math.min(from, to));
    return shared > 0 && !MathUtil.isZero(shared, computed(digits));
  }

  /** A regular polygon inscribed in an ellipse; with the flag its angles grow. */
  static convex(rx: number, ry: number, start = 0, cx = 0, cy = 0, count = 4, increasing = false): Polygon2D {
    const n = Math.max(3, count);
    const step = ((increasing ? 1 : -1) * MathConsts.PI2) / n;
    const points: Point[] = [];
    for (let k = 0; k < n; k++) {
      points.push(new Point(cx + Math.cos(start + k * step) * rx, cy + Math.sin(start + k * step) * ry));
    }
    return new Polygon2D(points);
  }

  /** Clockwise from the lower left corner. */
  static rect(width: number, height: number, cx = 0, cy = 0): Polygon2D {
    const [left, right, top, bottom] = [cx - width / 2, cx + width / 2, cy - height / 2, cy + height / 2];
    return new Polygon2D(
      new Point(left, bottom),
      new Point(left, top),
      new Point(right, top),
      new Point(right, bottom),
    );
  }

  /**
   * Moves every edge and mitres the corners. Positive is inward for a clockwise polygon.
   * @param offset one for all edges, or one for each; the last counts for those that follow
   */
  static increase(polygon: Polygon2D, offset: number | readonly number[]): Polygon2D {
    const offsets = Polygon2DUtil.__offsets(offset);
    const points = polygon.__vertexes;
    const n = points.length;
    if (n < 2) return new Polygon2D(points);
    const offsetOf = (i: number): number => offsets[Math.min(i, offsets.length - 1)]!;
    const moved: Point[] = [];
    for (let i = 0; i < n; i++) {
      const before = points[(i + n - 1) % n]!;
      const at = points[i]!;
      const after = points[(i + 1) % n]!;
      const length1 = Math.hypot(at.x - before.x, at.y - before.y);
      const length2 = Math.hypot(after.x - at.x, after.y - at.y);
      const [u1, v1] = [(at.x - before.x) / length1, (at.y - before.y) / length1];
      const [u2, v2] = [(after.x - at.x) / length2, (after.y - at.y) / length2];
      const sine = u1 * v2 - v1 * u2;
      const offset2 = offsetOf(i);
      if (Math.abs(sine) < STRAIGHT) {
        moved.push(new Point(at.x - offset2 * v2, at.y + offset2 * u2));
        continue;
      }
      // How far the moved edge before this corner runs on until it meets the moved edge after it.
      const offset1 = offsetOf((i + n - 1) % n);
      const on = (offset1 * (u1 * u2 + v1 * v2) - offset2) / sine;
      moved.push(new Point(at.x - offset1 * v1 + on * u1, at.y + offset1 * u1 + on * v1));
    }
    return new Polygon2D(moved);
  }

  /** One offset or a list of them, as a list. */
  static __offsets(offset: number | readonly number[]): readonly number[] {
    const offsets = typeof offset === 'number' ? [offset] : offset;
    if (!Array.isArray(offsets) || offsets.length === 0) throw new ArgumentInvalidError();
    return offsets as readonly number[];
  }

  static indexOfPoint(polygon: Polygon2D, point: PointLike, digits = -1): number {
    return Polygon2DUtil.__indexOf(polygon.__vertexes, point, digits);
  }

  /** The first edge that holds the point. */
  static indexOfPointOnLine(polygon: Polygon2D, point: PointLike, digits = -1): number {
    return Polygon2DUtil.__indexOfLine(polygon.__vertexes, point, digits);
  }

  /** Where the line meets the edges, in order along it. */
  static intersectLine(polygon: Polygon2D, line: Line2D, digits = -1): Point[] {
    return Polygon2DUtil.intersectLineOrSegment(Line2DUtil.intersectSegment, digits, polygon, line);
  }

  static intersectSegment(polygon: Polygon2D, start: PointLike, end: PointLike, digits = -1): Point[] {
    return Polygon2DUtil.intersectLineOrSegment(Segment2DUtil.intersect, digits, polygon, start, end);
  }

  static intersectLineOrSegment<C extends Cut>(
    intersection: Intersection<C>,
    digits: number,
    polygon: Polygon2D,
    ...cut: C
  ): Point[] {
    const points = polygon.__vertexes;
    const hits: Point[] = [];
    let previous: Point | null = null;
    for (let i = 0; i < points.length; i++) {
      const hit: Point | null = intersection(...cut, points[i]!, points[(i + 1) % points.length]!, digits);
      // A vertex is met from both of its edges.
      if (hit && !(previous && Point2DUtil.equal(hit, previous, computed(digits)))) hits.push(hit);
      previous = hit;
    }
    if (hits.length > 1 && Point2DUtil.equal(hits[0]!, hits[hits.length - 1]!, computed(digits))) hits.pop();
    return hits.sort((a, b) => (MathUtil.equal(a.x, b.x, computed(-1)) ? a.y - b.y : a.x - b.x));
  }

  /** 1 when edges cross, 2 when b lies within a, 3 when a lies within b, else 0. Equal polygons give 2. */
  static nexus(a: Polygon2D, b: Polygon2D): 0 | 1 | 2 | 3 {
    const [as, bs] = [a.__vertexes, b.__vertexes];
    for (let i = 0; i < as.length; i++) {
      const start = as[i]!;
      const end = as[(i + 1) % as.length]!;
      for (let j = 0; j < bs.length; j++) {
        if (Segment2DUtil.nexus(start, end, bs[j]!, bs[(j + 1) % bs.length]!)) return 1;
      }
    }
    if (bs.every((p) => Polygon2DUtil.nexusPoint(a, p) !== -1)) return 2;
    return as.every((p) => Polygon2DUtil.nexusPoint(b, p) !== -1) ? 3 : 0;
  }

  static nuxusPoly(a: Polygon2D, b: Polygon2D): 0 | 1 | 2 | 3 {
    return Polygon2DUtil.nexus(a, b);
  }

  /** 0 on an edge, 1 inside, -1 outside. */
  static nexusPoint(polygon: Polygon2D, p: PointLike): -1 | 0 | 1 {
    const points = polygon.__vertexes;
    let inside = false;
    for (let i = 0, j = points.length - 1; i < points.length; j = i++) {
      const a = points[j]!;
      const b = points[i]!;
      if (Segment2DUtil.nexusPoint(a, b, p)) return 0;
      if (a.x >= p.x !== b.x >= p.x && p.y <= b.y + Point2DUtil.slope(a, b) * (p.x - b.x)) inside = !inside;
    }
    return inside ? 1 : -1;
  }

  /** A new polygon without vertices in the middle of a straight line. */
  static optimize(polygon: Polygon2D, digits = -1): Polygon2D {
    return new Polygon2D(Polygon2DUtil.__optimize(polygon.__vertexes, digits));
  }

  static __optimize<T extends PointLike>(points: readonly T[], digits = -1): T[] {
    const kept = [...points];
    for (let i = 0; i < kept.length && kept.length > 2;) {
      const middle = (i + 1) % kept.length;
      if (Segment2DUtil.__onLine(kept[i]!, kept[middle]!, kept[(i + 2) % kept.length]!, digits)) kept.splice(middle, 1);
      else i++;
    }
    return kept;
  }

  static reverse(polygon: Polygon2D): Polygon2D {
    return new Polygon2D([...polygon.__vertexes].reverse());
  }

  /** Whether edges that aren't neighbours meet. */
  static selfIntersect(polygon: Polygon2D, digits = -1): boolean {
    return Polygon2DUtil.__selfIntersect(polygon.__vertexes, true, digits);
  }

  /** The same for a list of points. Closed, its last segment leads back to the first point. */
  static __selfIntersect(points: Points, closed = true, digits = -1): boolean {
    // A doubled point would make neighbours of its neighbours, which always meet.
    const path = points.filter((p, i) => i === 0 || p.x !== points[i - 1]!.x || p.y !== points[i - 1]!.y);
    const last = path[path.length - 1];
    if (closed && path.length > 1 && last!.x === path[0]!.x && last!.y === path[0]!.y) path.pop();
    const count = closed ? path.length : path.length - 1;
    for (let i = 0; i < count; i++) {
      for (let j = i + 2; j < count; j++) {
        if (closed && i === 0 && j === count - 1) continue;
        if (meet(path[i]!, path[i + 1]!, path[j]!, path[(j + 1) % path.length]!, digits)) return true;
      }
    }
    return false;
  }

  /** The pieces that the line cuts the polygon into. */
  static splitLine(polygon: Polygon2D, line: Line2D, digits = -1): Polygon2D[] {
    return Polygon2DUtil.splitLineOrSegment(Polygon2DUtil.intersectLine, digits, polygon, line);
  }

  static splitSegment(polygon: Polygon2D, start: PointLike, end: PointLike, digits = -1): Polygon2D[] {
    return Polygon2DUtil.splitLineOrSegment(Polygon2DUtil.intersectSegment, digits, polygon, start, end);
  }

  static splitLineOrSegment<C extends Cut>(
    intersection: (...args: [polygon: Polygon2D, ...cut: C, digits: number]) => Point[],
    digits: number,
    polygon: Polygon2D,
    ...cut: C
  ): Polygon2D[] {
    const pieces = [polygon];
    const hits = intersection(polygon, ...cut, digits);
    for (let k = 1; k < hits.length; k++) {
      const middle = Point.interpolate(hits[k - 1]!, hits[k]!, 0.5);
      const at = pieces.findIndex((piece) => Polygon2DUtil.nexusPoint(piece, middle) === 1);
      if (at < 0) continue;
      const [piece] = pieces.splice(at, 1);
      pieces.push(...splitBetween(piece!.__vertexes, hits[k - 1]!, hits[k]!, digits));
    }
    return pieces;
  }

  /** The centre of the bounds. */
  static __center(points: Points): Point {
    const { x, y, width, height } = Polygon2DUtil.__bounds(points);
    return new Point(x + width / 2, y + height / 2);
  }

  static __bounds(points: Points): Rectangle {
    if (points.length === 0) return new Rectangle();
    let [left, right, top, bottom] = [Infinity, -Infinity, Infinity, -Infinity];
    for (const { x, y } of points) {
      if (x < left) left = x;
      if (x > right) right = x;
      if (y < top) top = y;
      if (y > bottom) bottom = y;
    }
    return new Rectangle(left, top, right - left, bottom - top);
  }

  static __indexOf(points: Points, point: PointLike, digits = -1): number {
    return points.findIndex((p) => Point2DUtil.equal(p, point, digits));
  }

  static __indexOfLine(points: Points, point: PointLike, digits = -1): number {
    return points.findIndex((p, i) => Segment2DUtil.nexusPoint(p, points[(i + 1) % points.length]!, point, digits));
  }
}

function counterClockwise(polygon: Polygon2D): Point[] {
  return Polygon2DUtil.clockwise(polygon) ? [...polygon.__vertexes].reverse() : polygon.__vertexes;
}

/** Whether two segments cross or touch; such that lie on one line don't count. */
function meet(p1: PointLike, p2: PointLike, q1: PointLike, q2: PointLike, digits: number): boolean {
  return (
    Segment2DUtil.side(p1, p2, q1, digits) !== Segment2DUtil.side(p1, p2, q2, digits) &&
    Segment2DUtil.side(q1, q2, p1, digits) !== Segment2DUtil.side(q1, q2, p2, digits)
  );
}

/** Cuts a ring in two from one point of its edges to another. */
function splitBetween(ring: readonly Point[], from: Point, to: Point, digits: number): Polygon2D[] {
  const points = [...ring];
  for (const hit of [from, to]) {
    if (Polygon2DUtil.__indexOf(points, hit, computed(digits)) >= 0) continue;
    const edge = Polygon2DUtil.__indexOfLine(points, hit, digits);
    points.splice(edge === points.length - 1 ? 0 : edge + 1, 0, hit);
  }
  const ends = [from, to].map((hit) => Polygon2DUtil.__indexOf(points, hit, computed(digits)));
  const [low, high] = [Math.min(...ends), Math.max(...ends)];
  return [points.slice(low, high + 1), [...points.slice(0, low + 1), ...points.slice(high)]].map(fromLeft);
}

/** Starts the ring one point before its leftmost one, the lowest among equals. */
function fromLeft(points: Point[]): Polygon2D {
  let left = 0;
  points.forEach((p, i) => {
    const most = points[left]!;
    if (p.x < most.x || (p.x === most.x && p.y > most.y)) left = i;
  });
  const first = (left + points.length - 1) % points.length;
  return new Polygon2D([...points.slice(first), ...points.slice(0, first)]);
}
