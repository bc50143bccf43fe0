import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathConsts } from '@edit/geometry/MathConsts';
import { MathUtil } from '@edit/geometry/MathUtil';

export class Geom3DUtil extends NoInstance {
  /** A value that isn't a number equals everything. */
  static __equal(a: number, b: number): boolean {
    return Number.isNaN(a) || Number.isNaN(b) || MathUtil.equal(a, b, MathConsts.ACCURACY);
  }

  /** The angle between two lines, 0 to PI / 2, from the one between their directions. */
  static __limitPI_2(angle: number): number {
    const reduced = MathUtil.moduloPI(angle);
    return reduced > Math.PI / 2 ? Math.PI - reduced : reduced;
  }
}
