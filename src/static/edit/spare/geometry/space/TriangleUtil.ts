/*
 * Averages the corners of a plane triangle: (0, 0), (6, 0) and (0, 3) give (2, 1).
 */
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Point } from '@edit/geometry/plane/Point';
import type { PointLike } from '@edit/geometry/plane/Point';

export class TriangleUtil extends NoInstance {
  /** Where the medians cross. */
  static evaluatMidCrossing(p0: PointLike, p1: PointLike, p2: PointLike): Point {
    return new Point((p0.x + p1.x + p2.x) / 3, (p0.y + p1.y + p2.y) / 3);
  }
}
