import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { computed } from '@edit/geometry/plane/computed';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import type { Vector3, Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import type { Line3D } from './Line3D';
import { Line3DUtil } from './Line3DUtil';
import { Point3DUtil } from './Point3DUtil';
import { Polygon3D } from './Polygon3D';
import { Segment3D } from './Segment3D';
import { Segment3DUtil } from './Segment3DUtil';

type Points = readonly Vector3[];
/** Where a cut meets one edge. */
type Intersection = (edge: Segment3D) => Vector3 | null;

const { crossProduct, dotProduct, subtract } = Vector3DHelper;

export class Polygon3DUtil extends NoInstance {
  /** Joins two polygons of one plane that lie against each other along an edge; else null. */
  static combine(p1: Polygon3D, p2: Polygon3D, digits = -1): Polygon3D | null {
    if (!p2.vertices.every((p) => MathUtil.isZero(heightOf(p1, p), computed(digits)))) return null;
    const [origin, next] = p1.vertices as [Vector3, Vector3];
    const xAxis = Vector3DUtil.direction(subtract(next, origin));
    const yAxis = crossProduct(p1.normal, xAxis);
    // To the mm: what strays from the plane has been sorted out above.
    const flat = ({ vertices }: Polygon3D): Polygon2D =>
      new Polygon2D(vertices.map((p) => Point3DUtil.fromD3ToD2(p, origin, xAxis, yAxis, 0)));
    const joined = Polygon2DUtil.combine(flat(p1), flat(p2), true, digits);
    return joined && new Polygon3D(joined.vertexes.map((p) => Point3DUtil.fromD2ToD3(p, origin, xAxis, yAxis, 0)));
  }

  static indexOfPoint(polygon: Polygon3D, p: Vector3Like, digits = -1): number {
    return polygon.vertices.findIndex((vertex) => Point3DUtil.equal(vertex, p, digits));
  }

  /** The first edge that holds the point. */
  static indexOfPointOnLine(polygon: Polygon3D, p: Vector3Like, digits = -1): number {
    return Polygon3DUtil.__indexOfLine(polygon.vertices, p, digits);
  }

  static __indexOfLine(points: Points, p: Vector3Like, digits = -1): number {
    return edgesOf(points).findIndex((edge) => Segment3DUtil.nexusPoint(edge, p, digits) === 1);
  }

  /** Where a line of the polygon's plane meets the edges, in order; else null. */
  static intersectLine(polygon: Polygon3D, line: Line3D, digits = -1): Vector3[] | null {
    if (Line3DUtil.nexusPlane(line, polygon, 0) !== 2) return null;
    return Polygon3DUtil.intersectLineOrSegment(
      polygon,
      (edge) => Segment3DUtil.intersectLine(edge, line, digits),
      digits,
    );
  }

  static intersectSegment(polygon: Polygon3D, segment: Segment3D, digits = -1): Vector3[] | null {
    if (Line3DUtil.nexusPlane(segment, polygon, digits) !== 2) return null;
    return Polygon3DUtil.intersectLineOrSegment(
      polygon,
      (edge) => Segment3DUtil.intersect(edge, segment, digits),
      digits,
    );
  }

  static intersectLineOrSegment(polygon: Polygon3D, intersection: Intersection, digits = -1): Vector3[] | null {
    const close = computed(digits);
    const hits: Vector3[] = [];
    let previous: Vector3 | null = null;
    for (const edge of edgesOf(polygon.vertices)) {
      const hit = intersection(edge);
      // A vertex is met from both of its edges.
      if (hit && !(previous && Point3DUtil.equal(hit, previous, close))) hits.push(hit);
      previous = hit;
    }
    if (hits.length > 1 && Point3DUtil.equal(hits[0]!, hits.at(-1)!, close)) hits.pop();
    if (hits.length === 0) return null;
    return hits.sort((a, b) => {
      const key = (['x', 'y', 'z'] as const).find((each) => !MathUtil.equal(a[each], b[each], computed(-1)));
      return key ? a[key] - b[key] : 0;
    });
  }

  /** In the polygon's plane 1 inside, 0 on an edge, -1 outside; off it 2 on the normal's side and -2 on the other. */
  static nexusPoint(polygon: Polygon3D, p: Vector3Like, digits = -1): -2 | -1 | 0 | 1 | 2 {
    const side = MathUtil.normal(heightOf(polygon, p), true, computed(digits));
    if (side !== 0) return side === 1 ? 2 : -2;
    if (Polygon3DUtil.indexOfPointOnLine(polygon, p, digits) >= 0) return 0;
    // Seen along the axis that the plane faces most, nothing of the outline falls together.
    const { x, y, z } = polygon.normal;
    const most = Math.max(Math.abs(x), Math.abs(y), Math.abs(z));
    const flat = (point: Vector3Like): PointLike => {
      if (Math.abs(z) === most) return { x: point.x, y: point.y };
      return Math.abs(y) === most ? { x: point.x, y: point.z } : { x: point.y, y: point.z };
    };
    return Polygon2DUtil.nexusPoint(new Polygon2D(polygon.vertices.map(flat)), flat(p)) === 1 ? 1 : -1;
  }

  /** A new polygon without vertices in the middle of a straight line. */
  static optimize(polygon: Polygon3D, digits = -1): Polygon3D {
    const kept = [...polygon.vertices];
    for (let i = 0; i < kept.length && kept.length > 3;) {
      const middle = (i + 1) % kept.length;
      const line = new Segment3D(kept[i]!, kept[middle]!);
      if (Line3DUtil.nexusPoint(line, kept[(i + 2) % kept.length]!, digits)) kept.splice(middle, 1);
      else i++;
    }
    return new Polygon3D(kept);
  }

  /** The pieces that a line of its plane cuts the polygon into. */
  static splitLine(polygon: Polygon3D, line: Line3D, digits = -1): Polygon3D[] {
    return Polygon3DUtil.splitLineOrSegment(polygon, Polygon3DUtil.intersectLine(polygon, line, digits), digits);
  }

  static splitSegment(polygon: Polygon3D, segment: Segment3D, digits = -1): Polygon3D[] {
    return Polygon3DUtil.splitLineOrSegment(polygon, Polygon3DUtil.intersectSegment(polygon, segment, digits), digits);
  }

  /** @param hits where the cut meets the edges, in order */
  static splitLineOrSegment(polygon: Polygon3D, hits: Points | null, digits = -1): Polygon3D[] {
    const pieces = [polygon];
    for (let i = 1; i < (hits?.length ?? 0); i++) {
      const [from, to] = [hits![i - 1]!, hits![i]!];
      const middle = Vector3DUtil.interpolate(from, to, 0.5);
      const at = pieces.findIndex((piece) => Polygon3DUtil.nexusPoint(piece, middle, digits) === 1);
      if (at < 0) continue;
      const [piece] = pieces.splice(at, 1);
      pieces.push(...splitBetween(piece!.vertices, from, to, digits));
    }
    return pieces;
  }
}

const edgesOf = (points: Points): Segment3D[] =>
  points.map((point, i) => new Segment3D(point, points[(i + 1) % points.length]!));

/** In mm, above the polygon's plane as its normal has it. */
const heightOf = (polygon: Polygon3D, p: Vector3Like): number =>
  dotProduct(subtract(p, polygon.vertices[0]!), polygon.normal);

/** Cuts a ring in two from one point of its edges to another. */
function splitBetween(ring: Points, from: Vector3, to: Vector3, digits: number): Polygon3D[] {
  const points = [...ring];
  const indexOf = (hit: Vector3): number => points.findIndex((p) => Point3DUtil.equal(p, hit, computed(digits)));
  for (const hit of [from, to]) {
    if (indexOf(hit) >= 0) continue;
    const edge = Polygon3DUtil.__indexOfLine(points, hit, digits);
    points.splice(edge === points.length - 1 ? 0 : edge + 1, 0, hit);
  }
  const ends = [indexOf(from), indexOf(to)];
  const [low, high] = [Math.min(...ends), Math.max(...ends)];
  return [
    new Polygon3D(points.slice(low, high + 1)),
    new Polygon3D([...points.slice(0, low + 1), ...points.slice(high)]),
  ];
}
