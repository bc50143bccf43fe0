import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { computed } from '@edit/geometry/plane/computed';
import type { Vector3, Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import type { Circle3D } from './Circle3D';
import type { Line3D } from './Line3D';
import { Line3DUtil } from './Line3DUtil';
import { Plane3DUtil } from './Plane3DUtil';
import { Sphere3D } from './Sphere3D';
import { Sphere3DUtil } from './Sphere3DUtil';

export class Circle3DUtil extends NoInstance {
  /** In the circle's plane 1 on the circle, 2 inside, 0 outside; -1 off the plane. */
  static nexusPoint(circle: Circle3D, p: Vector3Like, digits = -1): -1 | 0 | 1 | 2 {
    if (Plane3DUtil.nexusPoint(circle, p, computed(digits)) !== 0) return -1;
    const distance = Vector3DHelper.distance(p, circle.center);
    if (MathUtil.equal(distance, circle.r, computed(digits))) return 1;
    return distance < circle.r ? 2 : 0;
  }

  /** A list, perhaps an empty one, for a line in the circle's plane; null when any other line misses the circle. */
  static intersectLine(circle: Circle3D, line: Line3D, digits = -1): Vector3[] | null {
    if (Line3DUtil.nexusPlane(line, circle, digits) === 2)
      return Sphere3DUtil.intersectLine(new Sphere3D(circle.center, circle.r), line);
    const point = Line3DUtil.intersectPlane(line, circle, digits);
    const meets = point && MathUtil.equal(Vector3DHelper.distance(point, circle.center), circle.r, computed(digits));
    return meets ? [point] : null;
  }
}
