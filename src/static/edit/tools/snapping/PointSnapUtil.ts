import type { EdgeData } from '@edit/document/graph/EdgeData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2DUtil } from '@edit/geometry/plane/Vector2DUtil';

/** Corners and drawn points win over the divisions of edges. */
const CORNER = 1;
const DIVISION = 2;
/** Edges are divided into so many equal parts, marked in their own colours. */
const DIVISIONS = [
  { parts: 4, color: 0x00ff00 },
  { parts: 3, color: 0x00ffff },
] as const;
/** Directions that a drawn line locks into are this far apart, in degrees, and hold it this strongly. */
const STEP = 15;
const HOLD = 3;

/** A place that the pointer may jump to, or line up with. */
export interface Candidate extends PointLike {
  readonly priority: number;
  /** Of the mark that shows it. */
  readonly color?: number;
}

export interface SnapTargets {
  readonly edges: readonly EdgeData[];
  /** Corners of the design, or the points drawn so far. */
  readonly points: readonly PointLike[];
  /** Whether the points were drawn: then lines from the last of them lock into directions. */
  readonly drawn?: boolean;
}

export interface SnapRules {
  /** Along which the point may line up: one axis, or "d" for both. */
  readonly axes: 'x' | 'y' | 'd';
  /** In mm. */
  readonly radius: number;
  readonly lockAngle?: boolean;
  /** A point that lines up with nothing is rounded to whole mm from here, since sizes are read from it. */
  readonly origin?: PointLike;
}

/** Moves a point onto what is near: a corner, a division of an edge, the edge itself, or in line with any of them. */
export class PointSnapUtil extends NoInstance {
  /** Corners come after divisions, so that of two at one distance the division counts. */
  static findCandidates({ edges, points }: SnapTargets, axes: SnapRules['axes']): Candidate[] {
    const found: Candidate[] = [];
    for (const { parts, color } of DIVISIONS)
      for (const edge of edges) {
        if (axes === 'x' && edge.direction === 'vertical') continue;
        if (axes === 'y' && edge.direction === 'horizontal') continue;
        for (let i = 1; i < parts; i++) found.push({ ...divide(edge, i / parts), priority: DIVISION, color });
      }
    for (const { x, y } of points) found.push({ x, y, priority: CORNER });
    return found;
  }

  static snap(
    at: PointLike,
    targets: SnapTargets,
    rules: SnapRules,
    candidates: readonly Candidate[] = PointSnapUtil.findCandidates(targets, rules.axes),
  ): Point {
    const { radius } = rules;
    const point = new Point(at.x, at.y);
    let hit: Candidate | null = null;
    for (const each of candidates) if (Point.distance(each, at) < (hit ? Point.distance(hit, at) : radius)) hit = each;
    if (hit) return point.copyFrom(hit);

    const onX = rules.axes !== 'y' && align(point, 'x', candidates, radius);
    const onY = rules.axes !== 'x' && align(point, 'y', candidates, radius);
    if (onX && onY) return point;
    const { origin } = rules;
    const roundOff = (): void => {
      if (origin && !onX) point.x = origin.x + Math.round(point.x - origin.x);
      if (origin && !onY) point.y = origin.y + Math.round(point.y - origin.y);
    };
    roundOff();
    const edge = nearestEdge(at, targets.edges, radius);
    if (edge) slideOnto(edge, point, onX, onY);
    const anchor = targets.drawn && rules.lockAngle ? targets.points.at(-1) : undefined;
    if (anchor) lock(point, anchor, edge, onX, onY);
    if (!edge) roundOff();
    return point;
  }
}

/** @param share of the edge from its start */
function divide({ geom }: EdgeData, share: number): Point {
  if (!ShapeSectionUtil.isArc(geom)) return Point.interpolate(geom.end, geom.start, share);
  const { center, radianEnd, radianStart } = geom;
  return Point2DUtil.offset(
    center,
    radianStart + (radianEnd - radianStart) * share,
    Point.distance(center, geom.start),
  );
}

/** Puts the point in line with the best candidate on an axis. */
function align(point: Point, axis: 'x' | 'y', candidates: readonly Candidate[], radius: number): boolean {
  const away = (candidate: Candidate): number => Math.abs(candidate[axis] - point[axis]);
  let best: Candidate | null = null;
  for (const each of candidates) {
    if (away(each) >= radius) continue;
    if (!best || each.priority < best.priority || (each.priority === best.priority && away(each) < away(best)))
      best = each;
  }
  if (best) point[axis] = best[axis];
  return best !== null;
}

const nearestOn = ({ geom }: EdgeData, at: PointLike): Point =>
  ShapeSectionUtil.isArc(geom) ? Arc2DUtil.nearest(geom, at) : Vector2DUtil.nearest(geom, at);

function nearestEdge(at: PointLike, edges: readonly EdgeData[], radius: number): EdgeData | null {
  let best: EdgeData | null = null;
  let distance = radius;
  for (const edge of edges) {
    const away = Point.distance(nearestOn(edge, at), at);
    if (away < distance) [best, distance] = [edge, away];
  }
  return best;
}

/** Moves the point onto the edge; a coordinate that is in line with something stays. */
function slideOnto(edge: EdgeData, point: Point, onX: boolean, onY: boolean): void {
  const { geom } = edge;
  if (!onX && !onY) return void point.copyFrom(nearestOn(edge, point));
  const axis = onX ? 'y' : 'x';
  const places = ShapeSectionUtil.isArc(geom)
    ? ((onX ? Arc2DUtil.evalY(geom, point.x) : Arc2DUtil.evalX(geom, point.y)) ?? [])
    : [onX ? Line2DUtil.evalY(geom, point.x) : Line2DUtil.evalX(geom, point.y)];
  const place = places.filter(Number.isFinite).sort((a, b) => Math.abs(a - point[axis]) - Math.abs(b - point[axis]))[0];
  if (place !== undefined) point[axis] = place;
}

/** Turns the line from the anchor into the nearest direction, when it is nearly there. */
function lock(point: Point, anchor: PointLike, edge: EdgeData | null, onX: boolean, onY: boolean): void {
  const direction = MathUtil.moduloAngle(MathUtil.radianToAngle(Point2DUtil.angle(anchor, point)));
  const rest = direction % STEP;
  if (rest > HOLD && rest < STEP - HOLD) return;
  const locked = Math.round(direction / STEP) * STEP;
  const radian = MathUtil.angleToRadian(locked);
  const upright = locked % 180 === 90;
  const level = locked % 180 === 0;
  if (onX) {
    if (!upright) point.y = level ? anchor.y : anchor.y + (point.x - anchor.x) * Math.tan(radian);
  } else if (onY) {
    if (!level) point.x = upright ? anchor.x : anchor.x + (point.y - anchor.y) / Math.tan(radian);
  } else if (edge) {
    const hit = meet(edge, anchor, radian, point);
    if (hit) point.copyFrom(hit);
  } else point.copyFrom(Point2DUtil.offset(anchor, radian, Point.distance(anchor, point)));
}

/** Where a line in that direction meets the edge, nearest to the point. */
function meet({ geom, p1, p2 }: EdgeData, anchor: PointLike, radian: number, point: PointLike): PointLike | null {
  const line = new Line2D(anchor, Point2DUtil.offset(anchor, radian, 1));
  const hits = ShapeSectionUtil.isArc(geom)
    ? (Arc2DUtil.intersectLine(geom, line) ?? [])
    : [p1 && p2 && Line2DUtil.intersectSegment(line, p1, p2)];
  return (
    hits.filter((hit) => hit != null).sort((a, b) => Point.distance(a, point) - Point.distance(b, point))[0] ?? null
  );
}
