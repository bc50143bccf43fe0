import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Vector3 } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import type { Line3D } from './Line3D';
import { Line3DUtil } from './Line3DUtil';
import { Point3DUtil } from './Point3DUtil';
import type { Sphere3D } from './Sphere3D';

/** Decimal digits of a share below which a touching line's way through the sphere is but rounding. */
const TOUCHING = 12;

export class Sphere3DUtil extends NoInstance {
  /** None, one or two points, the one farther along the line first. */
  static intersectLine({ center, r }: Sphere3D, line: Line3D): Vector3[] {
    const middle = Line3DUtil.projectPoint(line, center);
    const distance = Vector3DHelper.distance(middle, center);
    if (MathUtil.equal(distance / r, 1, TOUCHING)) return [middle];
    if (!(distance < r)) return [];
    const half = Math.sqrt(r * r - distance * distance);
    return [half, -half].map((way) => Point3DUtil.offset(middle, line.normal, way));
  }
}
