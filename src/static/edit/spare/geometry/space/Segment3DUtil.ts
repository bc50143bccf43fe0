/*
 * Cuts a segment with another segment, a line or a plane in two stages. Line3DUtil answers for the
 * endless line that a segment also is, then holds drops a point beyond the segment's ends, so a
 * miss in either stage gives null. Both stages get the same digits.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';
import { computed } from '@edit/geometry/plane/computed';
import type { Vector3, Vector3Like } from '@edit/geometry/space/Vector3';
import type { Line3D } from './Line3D';
import { Line3DUtil } from './Line3DUtil';
import type { Plane3D } from './Plane3D';
import { Point3DUtil } from './Point3DUtil';
import type { Segment3D } from './Segment3D';

export class Segment3DUtil extends NoInstance {
  static intersect(s1: Segment3D, s2: Segment3D, digits = -1): Vector3 | null {
    const point = Segment3DUtil.intersectLine(s1, s2, digits);
    // The point is already within s1, but s2 counted as endless so far, so its ends are still to
    // be checked.
    return point && holds(s2, point, digits) ? point : null;
  }

  static intersectLine(segment: Segment3D, line: Line3D, digits = -1): Vector3 | null {
    const point = Line3DUtil.intersect(segment, line, digits);
    return point && holds(segment, point, digits) ? point : null;
  }

  static intersectPlane(segment: Segment3D, plane: Plane3D, digits = -1): Vector3 | null {
    const point = Line3DUtil.intersectPlane(segment, plane, digits);
    return point && holds(segment, point, digits) ? point : null;
  }

  /** 1 on the segment, 0 on its line beyond the ends, -1 beside it. */
  static nexusPoint(segment: Segment3D, p: Vector3Like, digits = -1): -1 | 0 | 1 {
    // Has to come first, as holds expects a point of the line.
    if (!Line3DUtil.nexusPoint(segment, p, digits)) return -1;
    return holds(segment, p, digits) ? 1 : 0;
  }
}

/** Whether a point of the segment's line lies between the ends. */
const holds = (segment: Segment3D, p: Vector3Like, digits: number): boolean =>
  Point3DUtil.between(p, segment.start, segment.end, computed(digits));
