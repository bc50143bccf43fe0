import { Point } from '@edit/geometry/plane/Point';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { EdgeData } from '../graph/EdgeData';
import { PlanMemo } from '../plan/PlanMemo';
import type { Line } from './ShapeLines';

const lines = new PlanMemo('places', (edge: EdgeData): Line => {
  const { geom, superEdge } = edge;
  if (ShapeSectionUtil.isArc(geom) && superEdge !== edge && superEdge.p1)
    geom.rnum = Point.distance(geom.__center, superEdge.p1);
  return geom;
});

/**
 * The line of an edge, as bars and fills are measured from it; it is shared, so nobody changes it. A piece of a divided
 * arc lies on the circle of the whole: its own ends are kept to a thousandth only, which shifts the joint by up to 1 mm
 * where an arch runs on from a straight side.
 */
export const lineOf = (edge: EdgeData): Line => lines.get(edge);
