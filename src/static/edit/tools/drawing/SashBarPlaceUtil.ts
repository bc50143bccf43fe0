import type { AreaData } from '@edit/document/graph/AreaData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';

/** Across which the mullion is placed: "y" for a level one. */
type Axis = 'x' | 'y';

/** A place that the mullion snaps to. */
export interface SnapPlace {
  readonly point: Point;
  /** Parts of a side that it marks: 4 for quarters, 3 for thirds; none at a corner. */
  readonly parts?: 3 | 4;
}

/** Where a mullion inside a sash can run through a pane. In mm on the sketch. */
export class SashBarPlaceUtil extends NoInstance {
  /** Corners first, then quarters and thirds of the sides that the mullion may end on. */
  static findPlaces(pane: AreaData, axis: Axis): SnapPlace[] {
    const along = { x: 'vertical', y: 'horizontal' }[axis];
    const sides = pane.edges.filter(({ direction, p1, p2 }) => direction !== along && p1 && p2);
    const divide = (parts: 3 | 4): SnapPlace[] =>
      sides.flatMap(({ p1, p2 }) =>
        Array.from({ length: parts - 1 }, (_, i) => ({ point: Point.interpolate(p2!, p1!, (i + 1) / parts), parts })),
      );
    return [...pane.vertexes.map(({ point }) => ({ point })), ...divide(4), ...divide(3)];
  }

  /** The nearest place within reach; a corner goes before all others. */
  static snap(at: PointLike, places: readonly SnapPlace[], axis: Axis, reach: number): Point {
    const far = ({ point }: SnapPlace): number => Math.abs(point[axis] - at[axis]);
    const near = places.filter((place) => far(place) <= reach);
    const [best] = near.sort((a, b) => Number(Boolean(a.parts)) - Number(Boolean(b.parts)) || far(a) - far(b));
    const place = new Point(at.x, at.y);
    if (best) place[axis] = best.point[axis];
    return place;
  }

  /** The two ends of a mullion through a point of the pane; none where it would run along a side. */
  static findEnds(pane: AreaData, through: PointLike, axis: Axis): [Point, Point] | null {
    const line = axis === 'y' ? new Line2D(0, 1, -through.y) : new Line2D(1, 0, -through.x);
    const other = axis === 'y' ? 'x' : 'y';
    const hits = (Shape2DUtil.intersectLine(pane.shape, line, DesignConsts.ACCURACY) ?? []).sort(
      (a, b) => a[other] - b[other],
    );
    for (const [i, to] of hits.entries()) {
      const from = hits[i - 1];
      if (!from || from[other] > through[other] || to[other] < through[other]) continue;
      if (!isAlongSide(pane, from, to)) return [from, to];
    }
    return null;
  }
}

function isAlongSide(pane: AreaData, from: PointLike, to: PointLike): boolean {
  const corner = (point: PointLike) =>
    pane.vertexes.find((vertex) => Point2DUtil.equal(vertex, point, DesignConsts.ACCURACY));
  const [a, b] = [corner(from), corner(to)];
  return Boolean(a && b && pane.edges.some(({ p1, p2 }) => (p1 === a && p2 === b) || (p1 === b && p2 === a)));
}
