import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { complex, type EnginePoint } from '@edit/geometry/lib/tooler';
import { triangulate } from '@edit/geometry/lib/triangulate';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { EdgeCount, PolygonEdgeCounts } from '../export/PolygonEdgeCounts';
import { D3Util } from './D3Util';

/** A piece of wall, seen from the front with y pointing up: its outline, and the holes in it. */
export interface WallShape {
  readonly outside: Point[][];
  readonly inside: Point[][];
}

/** How far the sides of several holes move inwards, in mm: holes that touch can't be cut into triangles. */
const GAP = 1;

/** Outlines of walls with openings in them. */
export class PolygonClipUtil extends NoInstance {
  private static readonly narrowed = new WeakSet<WallShape>();

  static listToPoint(list: readonly number[]): Point[] {
    return list.flatMap((x, i) => (i % 2 ? [] : [new Point(x, list[i + 1])]));
  }

  static pointsToNumbers(points: readonly PointLike[]): number[] {
    return points.flatMap(({ x, y }) => [x, y]);
  }

  static objToVector(list: readonly EnginePoint[]): Point[] {
    return list.map(({ X, Y }) => new Point(X, Y));
  }

  /** With y pointing up. */
  static isClockwise(points: readonly PointLike[]): boolean {
    return D3Util.isClockwise(PolygonClipUtil.pointsToNumbers(points));
  }

  /** Unites the outlines and cuts the holes out. */
  static complexPolygon(
    outlines: readonly (readonly PointLike[])[],
    holes: readonly (readonly PointLike[])[],
  ): WallShape[] {
    const turn = (rings: readonly (readonly PointLike[])[]): PointLike[][] =>
      rings.map((ring) => (PolygonClipUtil.isClockwise(ring) ? [...ring].reverse() : ring.slice()));
    const shapes: WallShape[] = [];
    for (const raw of complex(turn(outlines), turn(holes), 2)) {
      const ring = PolygonClipUtil.objToVector(raw);
      if (!PolygonClipUtil.isClockwise(ring)) shapes.push({ outside: [ring], inside: [] });
      else shapes.at(-1)?.inside.push(ring);
    }
    return shapes;
  }

  /** The face of a shape as triangles, three points after one another. Several holes are first made a little smaller. */
  static shapeToPolygon(shape: WallShape): Point[] {
    const { outside, inside } = shape;
    if (inside.length > 1 && !PolygonClipUtil.narrowed.has(shape)) {
      for (const hole of inside) PolygonClipUtil.scaleBound(hole, PolygonClipUtil.getBoundInfo(hole));
      PolygonClipUtil.narrowed.add(shape);
    }
    return triangulate(outside[0] ?? [], inside);
  }

  /** The rings that a wall's sides are built on, wound so that they face outwards: the outline, then the holes. */
  static shapeToSide({ outside, inside }: WallShape): Point[][] {
    const [outline] = outside;
    if (!outline) return [];
    if (!PolygonClipUtil.isClockwise(outline)) outline.reverse();
    for (const hole of inside) if (PolygonClipUtil.isClockwise(hole)) hole.reverse();
    return [outline, ...inside];
  }

  /** The outermost positions, and how many points lie there. */
  static getBoundInfo(points: readonly PointLike[]): PolygonEdgeCounts {
    const count = (values: readonly number[], position: number): EdgeCount =>
      assign(new EdgeCount(), { position, total: values.filter((value) => value === position).length });
    const [xs, ys] = [points.map(({ x }) => x), points.map(({ y }) => y)];
    return assign(new PolygonEdgeCounts(), {
      left: count(xs, Math.min(...xs)),
      right: count(xs, Math.max(...xs)),
      top: count(ys, Math.min(...ys)),
      bottom: count(ys, Math.max(...ys)),
    });
  }

  /** Moves the points on the bounds inwards. */
  static scaleBound(points: readonly Point[], { left, right, top, bottom }: PolygonEdgeCounts): void {
    for (const point of points) {
      if (point.x === left.position) point.x += GAP;
      else if (point.x === right.position) point.x -= GAP;
      if (point.y === top.position) point.y += GAP;
      else if (point.y === bottom.position) point.y -= GAP;
    }
  }
}
