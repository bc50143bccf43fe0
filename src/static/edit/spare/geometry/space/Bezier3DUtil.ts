import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { curveParameters } from '../curveParameters';

type Ctrls = readonly (Vector3Like | null | undefined)[];

/** Points of Bezier curves in space, of any degree. */
export class Bezier3DUtil extends NoInstance {
  /** @param step between 0 and 1, the share of the curve's parameter from point to point */
  static getVector3Ds(start: Vector3Like, end: Vector3Like, step = 0.1, withEnds = false, ...ctrls: Ctrls): Vector3[] {
    const polygon = polygonOf(start, end, ctrls);
    const points = curveParameters(step).map((t) => Bezier3DUtil.resolveVector3D(polygon, t));
    return withEnds ? [Vector3.from(start), ...points, Vector3.from(end)] : points;
  }

  /** The start at 0, the end at 1 and beyond. */
  static getVector3D(start: Vector3Like, end: Vector3Like, t: number, ...ctrls: Ctrls): Vector3 {
    return Bezier3DUtil.resolveVector3D(polygonOf(start, end, ctrls), MathUtil.clamp(t, 0, 1));
  }

  /** @param polygon the start, the control points and the end */
  static resolveVector3D(polygon: readonly Vector3Like[], t: number): Vector3 {
    const points = polygon.map(Vector3.from);
    for (let last = points.length - 1; last > 0; last--)
      for (let i = 0; i < last; i++) points[i] = Vector3DUtil.interpolate(points[i + 1]!, points[i]!, t);
    return points[0]!;
  }
}

const polygonOf = (start: Vector3Like, end: Vector3Like, ctrls: Ctrls): Vector3Like[] =>
  [start, ...ctrls, end].filter((point) => point != null);
