import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '../MathUtil';
import type { Circle2D } from './Circle2D';
import { computed } from './computed';
import { Ellipse2DUtil } from './Ellipse2DUtil';
import type { Line2D } from './Line2D';
import { Point } from './Point';

/** Whole circles; an arc counts as its circle. */
export class Circle2DUtil extends NoInstance {
  /** Null for circles that can't meet, equal ones included. */
  static intersect(c1: Circle2D, c2: Circle2D, digits = -1): Point[] | null {
    const [r1, r2] = [c1.__a, c2.__a];
    const distance = Point.distance(c1.__center, c2.__center);
    const close = computed(digits);
    if (distance === 0 || MathUtil.isZero(distance, digits)) return null;
    if (!MathUtil.between(distance, Math.abs(r1 - r2), r1 + r2, close)) return null;
    // The line through both crossings, as seen from the centre of c1.
    const C = (r2 - r1) * (r2 + r1) - distance ** 2;
    return Ellipse2DUtil.__meet(c1, 2 * (c2.__h - c1.__h), 2 * (c2.__k - c1.__k), C, digits);
  }

  static intersectLine(c: Circle2D, l: Line2D, digits = -1): Point[] {
    return Ellipse2DUtil.intersectLine(c, l, digits);
  }

  /**
   * -1 apart, 0 touching from outside, 1 crossing, 2 touching from inside, 3 the same circle, 4 c2 inside c1,
   * 5 c1 inside c2.
   */
  static nexus(c1: Circle2D, c2: Circle2D, digits = -1): -1 | 0 | 1 | 2 | 3 | 4 | 5 {
    const [r1, r2] = [c1.__a, c2.__a];
    const distance = Point.distance(c1.__center, c2.__center);
    const sum = r1 + r2;
    const difference = Math.abs(r1 - r2);
    const close = computed(digits);
    if (MathUtil.equal(distance, sum, close)) return 0;
    if (distance > sum) return -1;
    if (MathUtil.equal(distance, difference, close)) return MathUtil.isZero(distance, close) ? 3 : 2;
    if (distance > difference) return 1;
    return r1 > r2 ? 4 : 5;
  }
}
