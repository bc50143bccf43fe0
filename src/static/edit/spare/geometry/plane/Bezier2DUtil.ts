import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point } from '@edit/geometry/plane/Point';
import type { PointLike } from '@edit/geometry/plane/Point';
import { curveParameters } from '../curveParameters';

type Ctrls = readonly (PointLike | null | undefined)[];

/** Points of Bezier curves of any degree. */
export class Bezier2DUtil extends NoInstance {
  /** @param step between 0 and 1, the share of the curve's parameter from point to point */
  static getPoints(start: PointLike, end: PointLike, step = 0.1, withEnds = false, ...ctrls: Ctrls): Point[] {
    const polygon = polygonOf(start, end, ctrls);
    const points = curveParameters(step).map((t) => Bezier2DUtil.resolvePoint(polygon, t));
    return withEnds ? [new Point(start.x, start.y), ...points, new Point(end.x, end.y)] : points;
  }

  /** The start at 0, the end at 1 and beyond. */
  static getPoint(start: PointLike, end: PointLike, t: number, ...ctrls: Ctrls): Point {
    return Bezier2DUtil.resolvePoint(polygonOf(start, end, ctrls), MathUtil.clamp(t, 0, 1));
  }

  /** @param polygon the start, the control points and the end */
  static resolvePoint(polygon: readonly PointLike[], t: number): Point {
    const points = polygon.map(({ x, y }) => new Point(x, y));
    for (let last = points.length - 1; last > 0; last--)
      for (let i = 0; i < last; i++) points[i] = Point.interpolate(points[i + 1]!, points[i]!, t);
    return points[0]!;
  }
}

const polygonOf = (start: PointLike, end: PointLike, ctrls: Ctrls): PointLike[] =>
  [start, ...ctrls, end].filter((point) => point != null);
