import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathConsts } from '../MathConsts';
import { MathUtil } from '../MathUtil';
import type { Arc2D } from './Arc2D';
import { Arc2DUtil } from './Arc2DUtil';
import { computed } from './computed';
import { Ellipse2DUtil } from './Ellipse2DUtil';
import { Geom2DUtil } from './Geom2DUtil';
import type { Line2D } from './Line2D';
import { Line2DUtil } from './Line2DUtil';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';
import { Polygon2DUtil } from './Polygon2DUtil';
import type { Rectangle } from './Rectangle';
import { ShapeSectionUtil } from './ShapeSectionUtil';
import { Segment2DUtil } from './Segment2DUtil';
import { Shape2D } from './Shape2D';
import type { Section } from './Shape2D';
import { ShapeJoinUtil } from './ShapeJoinUtil';
import { ShapeSplitUtil } from './ShapeSplitUtil';
import { Vector2D } from './Vector2D';
import { Vector2DUtil } from './Vector2DUtil';

/** Sine below which two neighbours run on one line: rounding of a double, no tolerance. */
const STRAIGHT = 1e-9;
/** An arc of this length in mm has nothing between itself and its chord. */
const NOTHING = 1e-6;
/** Where an arc runs into its neighbour without a corner, both meet over a stretch of some mm, not in a point. */
const JOINT = 2;

/** Outlines of segments and arcs. Results are new shapes; what was passed in stays as it was. */
export class Shape2DUtil extends NoInstance {
  /** In mm², arcs counted by a point every 5 mm, as stored areas are. */
  static acreage(shape: Shape2D): number {
    return Math.abs(Polygon2DUtil.__clockAcreage(Shape2DUtil.points(shape)));
  }

  /**
   * The shape in the wanted sense, begun at the vertex that comes first by the keys.
   * @param orders for each key, positive to begin with the smallest, negative with the largest
   */
  static adjust(
    shape: Shape2D,
    clockwise = true,
    keys: readonly ('x' | 'y')[] = ['y', 'x'],
    orders: readonly number[] = [-1, 1],
    yDown = true,
  ): Shape2D {
    const turned = Shape2DUtil.clockwise(shape, yDown) === clockwise ? shape : Shape2DUtil.reverse(shape);
    return new Shape2D(Shape2DUtil.__beginAt(turned.__sections, keys, orders));
  }

  /** Turns the ring of sections so that it begins at the vertex that comes first by the keys. */
  static __beginAt(sections: readonly Section[], keys: readonly ('x' | 'y')[], orders: readonly number[]): Section[] {
    const before = (a: PointLike, b: PointLike): boolean => {
      for (const [i, key] of keys.entries()) {
        const difference = MathUtil.float(a[key], MathConsts.ACCURACY) - MathUtil.float(b[key], MathConsts.ACCURACY);
        if (difference !== 0) return difference < 0 === (orders[i] ?? 1) > 0;
      }
      return false;
    };
    let first = 0;
    sections.forEach((section, i) => {
      if (before(section.__start, sections[first]!.__start)) first = i;
    });
    return [...sections.slice(first), ...sections.slice(0, first)];
  }

  /** The box round the outline, the bulges of its arcs included. */
  static bounds(shape: Shape2D, digits = -1): Rectangle {
    const points: PointLike[] = [...shape.__vertices];
    for (const section of shape.__sections) {
      if (!ShapeSectionUtil.isArc(section)) continue;
      const { __h: h, __k: k, __a: r } = section;
      const extremes = [new Point(h + r, k), new Point(h - r, k), new Point(h, k + r), new Point(h, k - r)];
      points.push(...extremes.filter((p) => Arc2DUtil.__between(section, p, digits)));
    }
    return Polygon2DUtil.__bounds(points);
  }

  /** The centre of gravity, arcs counted by a point every 30 mm. */
  static gravity(shape: Shape2D): Point {
    return Shape2DUtil.gravityOf(Shape2DUtil.points(shape, 30)) ?? Polygon2DUtil.__center(shape.__vertices);
  }

  /** Of a polygon; none when it has no area. */
  static gravityOf(points: readonly PointLike[]): Point | null {
    const [origin] = points;
    if (!origin) return null;
    let [area, x, y] = [0, 0, 0];
    for (let i = 0; i < points.length; i++) {
      const p = points[i]!;
      const q = points[(i + 1) % points.length]!;
      const cross = (p.x - origin.x) * (q.y - origin.y) - (q.x - origin.x) * (p.y - origin.y);
      area += cross;
      x += cross * (p.x + q.x - 2 * origin.x);
      y += cross * (p.y + q.y - 2 * origin.y);
    }
    return area === 0 ? null : new Point(origin.x + x / (3 * area), origin.y + y / (3 * area));
  }

  /** As seen on the canvas, or with y upward. */
  static clockwise(shape: Shape2D, yDown = true): boolean {
    const acreage = Shape2DUtil.__clockAcreage(shape);
    return yDown ? acreage > 0 : acreage < 0;
  }

  /** The exact area, positive for a shape that runs clockwise on the canvas. */
  static __clockAcreage(shape: Shape2D): number {
    let acreage = Polygon2DUtil.__clockAcreage(shape.__vertices);
    for (const section of shape.__sections) {
      if (!ShapeSectionUtil.isArc(section)) continue;
      const angle = Math.abs(section.__radianEnd - section.__radianStart);
      // Between the arc and its chord.
      const bulge = (section.__a ** 2 * (angle - Math.sin(angle))) / 2;
      acreage += section.__clockwise ? -bulge : bulge;
    }
    return acreage;
  }

  /** Joins two shapes along the sections that both have; null when there are none, or not in one stretch. */
  static combine2(a: Shape2D, b: Shape2D, optimise = true, digits = -1): Shape2D | null {
    return ShapeJoinUtil.alongShared(a, b, optimise, digits);
  }

  /** Joins two shapes along the first two sections that overlap; null when none do. */
  static combine(a: Shape2D, b: Shape2D, optimise = true, digits = -1): Shape2D | null {
    return ShapeJoinUtil.alongOverlap(a, b, optimise, digits);
  }

  /**
   * Moves every section across its chord and mitres the corners; an arc keeps its radius. Positive is inward for a
   * clockwise shape. Neighbours that don't meet any more are joined by a segment.
   * @param offset one for all sections, or one for each; the last counts for those that follow
   */
  static increase(shape: Shape2D, offset: number | readonly number[], digits = -1): Shape2D {
    const offsets = Polygon2DUtil.__offsets(offset);
    const moved = shape.__sections.map((section, i) => {
      const { x, y } = section.__start;
      const [dx, dy] = [section.__end.x - x, section.__end.y - y];
      const by = offsets[Math.min(i, offsets.length - 1)]! / (Math.hypot(dx, dy) || Infinity);
      const copy = section.clone();
      Geom2DUtil.move(copy, -dy * by, dx * by);
      return copy;
    });
    const joints = moved.map((next, i) => joint(moved[(i + moved.length - 1) % moved.length]!, next, digits));
    const sections = moved.flatMap((section, i) => {
      const from = joints[i] ?? section.__start;
      const to = joints[(i + 1) % moved.length];
      if (to) return [ShapeSectionUtil.between(section, from, to)];
      const bridge = new Vector2D(section.__end, moved[(i + 1) % moved.length]!.__start);
      return [ShapeSectionUtil.between(section, from, section.__end), bridge];
    });
    return new Shape2D(sections);
  }

  static intersectArc(shape: Shape2D, arc: Arc2D, digits = -1): Point[] | null {
    const hits = shape.__sections.flatMap((section) =>
      ShapeSectionUtil.isArc(section)
        ? (Arc2DUtil.intersect(section, arc, digits) ?? [])
        : (Arc2DUtil.intersectVector(arc, section, digits) ?? []),
    );
    return hits.length > 0 ? hits : null;
  }

  static indexOfPoint(shape: Shape2D, point: PointLike, digits = -1): number {
    return Polygon2DUtil.__indexOf(shape.__vertices, point, digits);
  }

  static indexOfPointOnSection(shape: Shape2D, point: PointLike, digits = -1): number {
    return Shape2DUtil.__indexOfSection(shape.__sections, digits, point);
  }

  /** Where the line meets the outline, in order along it, the lowest on the canvas first; null when it misses. */
  static intersectLine(shape: Shape2D, line: Line2D, digits = -1): Point[] | null {
    const onLine = (p: PointLike): boolean => Line2DUtil.nexusPoint(line, p, digits) === 0;
    return meet(shape, line, digits, onLine, (section) =>
      ShapeSectionUtil.isArc(section)
        ? Arc2DUtil.intersectLine(section, line, digits)
        : Line2DUtil.intersectSegment(line, section.__start, section.__end, digits),
    );
  }

  static intersectVector(shape: Shape2D, v: Vector2D, digits = -1): Point[] | null {
    const onSegment = (p: PointLike): boolean => Segment2DUtil.nexusPoint(v.__start, v.__end, p, digits);
    return meet(shape, v, digits, onSegment, (section) =>
      ShapeSectionUtil.isArc(section)
        ? Arc2DUtil.intersectVector(section, v, digits)
        : Segment2DUtil.intersect(section.__start, section.__end, v.__start, v.__end, digits),
    );
  }

  /** 0 on the outline (on an arc, give or take 2 mm), 1 inside, -1 outside. */
  static nexusPoint(shape: Shape2D, p: PointLike, digits = -1): -1 | 0 | 1 {
    const { __sections: sections, __vertices: vertices } = shape;
    for (const section of sections) if (ShapeSectionUtil.holds(section, p, digits)) return 0;
    let inside = false;
    for (let i = 0; i < sections.length; i++) {
      const section = sections[i]!;
      const a = vertices[i]!;
      const b = vertices[(i + 1) % vertices.length]!;
      const [u, v] = [b.x - a.x, b.y - a.y];
      // On the line of a chord the point counts as a trace below it, else right of it, so that each test sees it alike.
      const below = (u * (p.y - a.y) - v * (p.x - a.x) || u || -v) > 0;
      if (a.y > p.y !== b.y > p.y && below === v > 0) inside = !inside;
      // Between an arc and its chord, in and out change places.
      if (!ShapeSectionUtil.isArc(section) || below !== section.__clockwise || Arc2DUtil.Length(section) < NOTHING)
        continue;
      if (Point.distance(section.__center, p) < section.__a) inside = !inside;
    }
    return inside ? 1 : -1;
  }

  /** Neighbours on one line or circle become one section, and segments without length go. */
  static optimize(shape: Shape2D, digits = -1): Shape2D {
    return new Shape2D(Shape2DUtil.__optimize(shape.__sections, digits));
  }

  /** @param joints where sections may merge; everywhere when none are given */
  static __optimize(
    sections: readonly Section[],
    digits = -1,
    ...joints: (PointLike | readonly PointLike[])[]
  ): Section[] {
    return ShapeJoinUtil.merge(sections, joints.flat(), digits);
  }

  /** The outline as points; the last sample of an arc is left out. */
  static points(shape: Shape2D, step = 5): Point[] {
    const points: Point[] = [];
    for (const section of shape.__sections) {
      if (ShapeSectionUtil.isArc(section)) {
        const samples = Arc2DUtil.points(section, step);
        for (let i = 0; i < samples.length - 1; i++) points.push(samples[i]!);
      } else points.push(section.start);
    }
    return points;
  }

  static reverse(shape: Shape2D): Shape2D {
    return new Shape2D([...shape.__sections].reverse().map(ShapeSectionUtil.reverse));
  }

  static selfIntersect(shape: Shape2D, digits = -1): boolean {
    const sections = shape.__sections;
    for (let i = 1; i < sections.length; i++) {
      for (let j = 0; j < i; j++) {
        const [a, b] = [sections[i]!, sections[j]!];
        const hits = crossings(a, b, digits);
        if (!hits) continue;
        if (i - j !== 1 && i - j !== sections.length - 1) return true;
        const ends = [a.__start, a.__end, b.__start, b.__end];
        const curved = ShapeSectionUtil.isArc(a) || ShapeSectionUtil.isArc(b);
        const atJoint = (hit: Point): boolean =>
          ends.some(
            (end) => Point2DUtil.equal(hit, end, computed(digits)) || (curved && Point.distance(hit, end) < JOINT),
          );
        if (!hits.every(atJoint)) return true;
      }
    }
    return false;
  }

  /**
   * Cuts the shape in two along the polyline, which runs inside it from one point of the outline to another. Arcs stay
   * arcs, the cut is straight, and both pieces run clockwise.
   */
  static splitPolyline(shape: Shape2D, digits = -1, ...points: (PointLike | readonly PointLike[])[]): Shape2D[] {
    return ShapeSplitUtil.split(shape, digits, points.flat());
  }

  /** Whether the points lead from one vertex of a circle to the other. */
  static isCircleVertexCut(shape: Shape2D, points: readonly PointLike[], digits = -1): boolean {
    if (shape.numVertices !== 2 || !shape.__sections.every(ShapeSectionUtil.isArc) || points.length < 2) return false;
    const [first, second] = points.map((p) => Shape2DUtil.indexOfPoint(shape, p, digits));
    return first !== second && first! >= 0 && second! >= 0;
  }

  /** The pieces that the line cuts the shape into. */
  static splitLine(shape: Shape2D, line: Line2D, digits = -1): Shape2D[] {
    return Shape2DUtil.splitLineOrVector(Shape2DUtil.intersectLine, shape, line, digits);
  }

  static splitVector(shape: Shape2D, v: Vector2D, digits = -1): Shape2D[] {
    return Shape2DUtil.splitLineOrVector(Shape2DUtil.intersectVector, shape, v, digits);
  }

  static splitLineOrVector<L extends Line2D>(
    intersection: (shape: Shape2D, cut: L, digits: number) => Point[] | null,
    shape: Shape2D,
    cut: L,
    digits = -1,
  ): Shape2D[] {
    const pieces = [shape];
    const hits = intersection(shape, cut, digits) ?? [];
    for (let k = 1; k < hits.length; k++) {
      const middle = Point.interpolate(hits[k - 1]!, hits[k]!, 0.5);
      const at = pieces.findIndex((piece) => Shape2DUtil.nexusPoint(piece, middle, digits) === 1);
      if (at < 0) continue;
      const [piece] = pieces.splice(at, 1);
      pieces.push(...Shape2DUtil.splitPolyline(piece!, digits, hits[k - 1]!, hits[k]!));
    }
    return pieces;
  }

  /** The first section that holds all the points. */
  static __indexOfSection(sections: readonly Section[], digits: number, ...points: PointLike[]): number {
    return sections.findIndex((section) => points.every((p) => ShapeSectionUtil.holds(section, p, digits)));
  }

  /** Whether going from p to q runs against the section. */
  static __isReverse(section: Section, p: PointLike, q: PointLike): boolean {
    if (ShapeSectionUtil.isArc(section)) return Arc2DUtil.__turn(section, p) > Arc2DUtil.__turn(section, q);
    return Point.distance(section.__start, p) > Point.distance(section.__start, q);
  }
}

function crossings(a: Section, b: Section, digits: number): Point[] | null {
  if (ShapeSectionUtil.isArc(a)) {
    return ShapeSectionUtil.isArc(b) ? Arc2DUtil.intersect(a, b, digits) : Arc2DUtil.intersectVector(a, b, digits);
  }
  if (ShapeSectionUtil.isArc(b)) return Arc2DUtil.intersectVector(b, a, digits);
  const hit = Segment2DUtil.intersect(a.__start, a.__end, b.__start, b.__end, digits);
  return hit && [hit];
}

/** The vertices on the cut, and where it meets the sections between them, in order along it. */
function meet(
  shape: Shape2D,
  cut: Line2D,
  digits: number,
  isOn: (p: PointLike) => boolean,
  intersect: (section: Section) => Point | Point[] | null,
): Point[] | null {
  const hits = shape.__vertices.filter(isOn).map((vertex) => vertex.clone());
  for (const section of shape.__sections) {
    for (const hit of [intersect(section) ?? []].flat()) {
      if (Polygon2DUtil.__indexOf(hits, hit, computed(digits)) < 0) hits.push(hit);
    }
  }
  if (hits.length === 0) return null;
  // From the lowest point up, or from the left; measured along the cut, since vertices may lie a little off it.
  const level = Math.abs(cut.__A) <= STRAIGHT * Math.abs(cut.__B);
  const [u, v] = level ? [1, 0] : [Math.sign(cut.__A) * cut.__B, -Math.abs(cut.__A)];
  return hits.sort((a, b) => (a.x - b.x) * u + (a.y - b.y) * v);
}

/** Where two moved neighbours meet: the point nearest to the second one's start; null when they don't. */
function joint(before: Section, next: Section, digits: number): Point | null {
  let hits: Point[] | null;
  if (ShapeSectionUtil.isArc(before)) {
    hits = ShapeSectionUtil.isArc(next) ? Arc2DUtil.intersect(before, next, digits) : reach(before, next, digits);
  } else if (ShapeSectionUtil.isArc(next)) hits = reach(next, before, digits);
  else {
    const sine = Vector2DUtil.crossProduct(before, next) / (before.__length * next.__length);
    const hit = Math.abs(sine) > STRAIGHT ? Line2DUtil.intersect(before, next) : null;
    hits = hit && [hit];
  }
  if (!hits?.length) {
    if (Point2DUtil.equal(before.__end, next.__start, computed(digits))) return next.start;
    if (!ShapeSectionUtil.isArc(next) || !ShapeSectionUtil.aligned(before, next, digits)) return null;
    // Two arcs of one circle run on until they meet halfway.
    const halfway = Point.interpolate(before.__end, next.__start, 0.5);
    return Point2DUtil.offset(next.__center, Point2DUtil.angle(next.__center, halfway), next.__a);
  }
  const distance = (p: Point): number => Point.distance(p, next.__start);
  // By a trace nearer is no nearer: on a round arch both candidates are equally far, and the first is on the arc itself.
  return hits.reduce((best, hit) => (distance(hit) < distance(best) * (1 - STRAIGHT) ? hit : best));
}

/** Where a line meets the arc, then where it meets the rest of the circle: the arc runs on, as a segment on its line. */
function reach(arc: Arc2D, line: Line2D, digits: number): Point[] {
  const onArc = (p: Point): number => Number(Arc2DUtil.__between(arc, p, digits));
  return [...Ellipse2DUtil.intersectLine(arc, line, digits)].sort((a, b) => onArc(b) - onArc(a));
}
