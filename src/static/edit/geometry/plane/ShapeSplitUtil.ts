import { NoInstance } from '@edit/framework/core/NoInstance';
import {
  Shape2DSplitPolylinePointOutOfShapeError,
  Shape2DSplitPolylineSelfIntersectError,
  Shape2DSplitPolylineStEdCoincideError,
  Shape2DSplitPolylineStEdOutOfSideError,
} from '@edit/framework/errors/errors';
import { Arc2DUtil } from './Arc2DUtil';
import { computed } from './computed';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Point2DUtil } from './Point2DUtil';
import { Polygon2DUtil } from './Polygon2DUtil';
import { ShapeSectionUtil } from './ShapeSectionUtil';
import { Shape2D } from './Shape2D';
import type { Section } from './Shape2D';
import { Shape2DUtil } from './Shape2DUtil';
import { Vector2D } from './Vector2D';

/** Distance in mm from an arc that is only the rounding of a double. */
const ON_ARC = 1e-9;
/** An arc is never cut this near to its end, in mm. */
const AT_END = 1e-3;

/** A point of the outline: the start of a section, or one inside it. */
interface Place {
  index: number;
  point: Point;
  inside: boolean;
}

export class ShapeSplitUtil extends NoInstance {
  /** Cuts a shape in two; the piece whose outline runs clockwise from the cut's first end to its last comes first. */
  static split(shape: Shape2D, digits: number, cut: readonly PointLike[]): Shape2D[] {
    const whole = Shape2DUtil.clockwise(shape) ? shape : Shape2DUtil.reverse(shape);
    if (cut.length < 2) return [whole];
    check(whole, digits, cut);

    const sections = whole.__sections;
    const inner = cut.slice(1, -1).filter((p, i) => !Point2DUtil.equal(p, cut[i]!));
    let from = locate(whole, cut[0]!, digits);
    let to = locate(whole, cut[cut.length - 1]!, digits);
    // Beside a flat arch's end, two places may stand for one vertex.
    if (from.point.equals(to.point)) throw new Shape2DSplitPolylineStEdCoincideError();
    const sameSection = from.index === to.index;
    if (sameSection ? Shape2DUtil.__isReverse(sections[to.index]!, from.point, to.point) : from.index > to.index) {
      [from, to] = [to, from];
      inner.reverse();
    }

    const path = [from.point, ...inner, to.point];
    const forth = path.slice(1).map((p, i) => new Vector2D(path[i]!, p));
    const back = [...forth].reverse().map(ShapeSectionUtil.reverse);
    const ahead = sameSection
      ? [ShapeSectionUtil.between(sections[from.index]!, from.point, to.point)]
      : walk(sections, from, to);
    const behind = walk(sections, to, from);
    if (Shape2DUtil.isCircleVertexCut(whole, path, digits)) {
      return [new Shape2D([...ahead, ...back]), new Shape2D([...forth, ...behind])];
    }
    return [
      [...ahead, ...back],
      [...behind, ...forth],
    ].map((piece) => new Shape2D(Shape2DUtil.__beginAt(piece, ['y', 'x'], [-1, 1])));
  }
}

function check(shape: Shape2D, digits: number, cut: readonly PointLike[]): void {
  const [first, last] = [cut[0]!, cut[cut.length - 1]!];
  if (Point2DUtil.equal(first, last, digits)) throw new Shape2DSplitPolylineStEdCoincideError();
  if (cut.length > 2 && Polygon2DUtil.__selfIntersect(cut, false)) throw new Shape2DSplitPolylineSelfIntersectError();
  const sideOf = (p: PointLike): number => Shape2DUtil.nexusPoint(shape, p, digits);
  if (sideOf(first) !== 0 || sideOf(last) !== 0) throw new Shape2DSplitPolylineStEdOutOfSideError();
  if (cut.slice(1, -1).some((p) => sideOf(p) !== 1)) throw new Shape2DSplitPolylinePointOutOfShapeError();
}

/** The vertex that the point stands for, else its place on the nearest of the sections that hold it. */
function locate(shape: Shape2D, p: PointLike, digits: number): Place {
  const { __sections: sections, __vertices: vertices } = shape;
  const vertex = Shape2DUtil.indexOfPoint(shape, p, computed(digits));
  if (vertex >= 0) return { index: vertex, point: vertices[vertex]!, inside: false };
  let index = -1;
  let least = Infinity;
  sections.forEach((section, i) => {
    if (!ShapeSectionUtil.holds(section, p, digits)) return;
    const distance = ShapeSectionUtil.distance(section, p);
    if (distance < least) [index, least] = [i, distance];
  });
  const section = sections[index]!;
  if (!ShapeSectionUtil.isArc(section)) return { index, point: new Point(p.x, p.y), inside: true };
  // An arc keeps its radius when it is cut, so the point is taken onto it. Beyond its ends it stands for the vertex: an
  // arc that began a trace late would run once round the circle.
  const point = least < ON_ARC ? new Point(p.x, p.y) : Arc2DUtil.nearest(section, p);
  const next = (index + 1) % sections.length;
  if (Point.distance(point, section.__start) < AT_END) return { index, point: vertices[index]!, inside: false };
  if (Point.distance(point, section.__end) < AT_END) return { index: next, point: vertices[next]!, inside: false };
  return { index, point, inside: true };
}

/** The outline from one place on to the other, past the ring's end where it must. */
function walk(sections: readonly Section[], from: Place, to: Place): Section[] {
  const first = sections[from.index]!;
  const path = [from.inside ? ShapeSectionUtil.between(first, from.point, first.__end) : first];
  for (let i = (from.index + 1) % sections.length; i !== to.index; i = (i + 1) % sections.length)
    path.push(sections[i]!);
  const last = sections[to.index]!;
  if (to.inside) path.push(ShapeSectionUtil.between(last, last.__start, to.point));
  return path;
}
