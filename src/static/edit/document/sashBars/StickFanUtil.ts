import { AreaCode } from '@edit/codes/AreaCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { AreaData } from '../graph/AreaData';
import type { EdgeData } from '../graph/EdgeData';

/** What owns an area whose top left corner is the origin of its own coordinates. */
interface Owner {
  area: AreaData | null;
}

/** Mullions inside sashes: their edges, and the sash's own coordinates that they are drawn in. */
export class StickFanUtil extends NoInstance {
  /** From the plan's to the owner's coordinates. This and its kin change the points they are given. */
  static pointG2L<T extends PointLike>(point: T, { area }: Owner): T {
    return move(point, area, -1);
  }

  static pointsG2L<T extends PointLike>(points: T[], { area }: Owner): T[] {
    for (const point of points) move(point, area, -1);
    return points;
  }

  static pointL2G<T extends PointLike>(point: T, { area }: Owner): T {
    return move(point, area, 1);
  }

  static pointsL2G<T extends PointLike>(points: T[], { area }: Owner): T[] {
    for (const point of points) move(point, area, 1);
    return points;
  }

  /** The edge of the sash behind an edge of the area that its mullions divide; for a mullion's side, the mullion. */
  static retrieveMainEdge(edge: EdgeData): EdgeData | null {
    let main = edge;
    while (inStickFan(main) && main.parent && !isSide(main)) main = main.parent;
    if (main.parent || !inStickFan(main)) return main;
    const { edgeLeft, edgeRight } = main;
    return edgeLeft?.p1 === edge.p1 ? edgeLeft : edgeRight;
  }

  static isStickFanEdge(edge: EdgeData): boolean {
    return inStickFan(edge.superEdge);
  }
}

/** Whether it is one of the two directed edges of a mullion. */
const isSide = (edge: EdgeData): boolean => edge.parent?.edgeLeft === edge || edge.parent?.edgeRight === edge;

const inStickFan = (edge: EdgeData): boolean => edge.area?.code === AreaCode.STICK_FAN;

function move<T extends PointLike>(point: T, area: AreaData | null, sign: 1 | -1): T {
  if (!area) return point;
  const { x, y } = area.bounds;
  point.x += sign * x;
  point.y += sign * y;
  return point;
}
