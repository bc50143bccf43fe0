import type { EdgeData } from '@edit/document/graph/EdgeData';
import { Memo } from '@edit/framework/records/Memo';
import { Point } from '@edit/geometry/plane/Point';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { Line } from './ShapeLines';

const LINES = new Memo<EdgeData, Line>();

/**
 * The line of an edge, as bars and fills are measured from it; it is shared, so nobody changes it. A piece of a divided
 * arc lies on the circle of the whole: its own ends are kept to a thousandth only, which shifts the joint by up to 1 mm
 * where an arch runs on from a straight side.
 */
export function lineOf(edge: EdgeData): Line {
  return LINES.get(edge, () => {
    const { geom, superEdge } = edge;
    if (ShapeSectionUtil.isArc(geom) && superEdge !== edge && superEdge.p1)
      geom.rnum = Point.distance(geom.__center, superEdge.p1);
    return geom;
  });
}
