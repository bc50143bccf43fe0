import { Consts } from '@edit/framework/core/Consts';

export abstract class MathConsts extends Consts {
  static readonly PI = Math.PI;
  static readonly PI2 = 2 * Math.PI;
  static readonly PI_2 = Math.PI / 2;
  static readonly PI_4 = Math.PI / 4;
  static readonly PI3_4 = (3 * Math.PI) / 4;
  static readonly LN3 = 1.0986122886681098;
  static readonly LN2_1 = 1.4426950408889634;
  static readonly LN3_1 = 0.9102392266268374;
  /** Degrees per radian. */
  static readonly ANGLE_MOD_PI = 57.29577951308232;
  /** Radians per degree. */
  static readonly PI_MOD_ANGLE = 0.017453292519943295;
  static readonly COLOR_MOD = 1 / 256;
  /** Decimal digits to which the library compares by itself. */
  static readonly ACCURACY = 3;
  static readonly ACCURACY_DOUBLE = 6;
}
