import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathConsts } from './MathConsts';

/**
 * Numbers within a tolerance. The tolerance is a count of decimal digits everywhere in the geometry: at 2 digits two
 * lengths in mm are equal when they differ by less than 0.005; -1 compares exactly.
 */
export class MathUtil extends NoInstance {
  static abs(x: number): number {
    return Math.abs(x);
  }

  /** True for a bound itself and for all between; the bounds may come in either order. */
  static between(x: number, a: number, b: number, digits = -1): boolean {
    return MathUtil.equal(x, a, digits) || MathUtil.equal(x, b, digits) || (a < b ? a < x && x < b : b < x && x < a);
  }

  /** Whichever of a and b is nearer; a on a tie. */
  static near(x: number, a: number, b: number): number {
    return Math.abs(x - a) <= Math.abs(x - b) ? a : b;
  }

  static angleToRadian(degrees: number): number {
    return degrees * MathConsts.PI_MOD_ANGLE;
  }

  static radianToAngle(radians: number): number {
    return radians * MathConsts.ANGLE_MOD_PI;
  }

  /** The bounds may come in either order. */
  static clamp(x: number, a: number, b: number): number {
    return Math.max(Math.min(a, b), Math.min(Math.max(a, b), x));
  }

  static compare(a: number, b: number): -1 | 0 | 1 {
    return a < b ? -1 : a > b ? 1 : 0;
  }

  static equal(a: number, b: number, digits = -1): boolean {
    return digits < 0 ? a === b : Math.round(Math.abs(a - b) * scaleOf(digits)) === 0;
  }

  /** Rounded to the digits, halves toward positive infinity. */
  static float(x: number, digits = -1): number {
    if (digits < 0) return x;
    const scale = scaleOf(digits);
    return Math.round(x * scale) / scale;
  }

  static isZero(x: number, digits = -1): boolean {
    return digits < 0 ? x === 0 : Math.round(x * scaleOf(digits)) === 0;
  }

  /** The sign; zero counts as negative unless asked for. */
  static normal(x: number, zeroAsZero = false, digits = -1): -1 | 0 | 1 {
    if (MathUtil.isZero(x, digits)) return zeroAsZero ? 0 : -1;
    return x > 0 ? 1 : -1;
  }

  /** Exact, for index ranges: the start belongs to it, the end doesn't. */
  static range(x: number, a: number, b: number, includeA = true, includeB = false): boolean {
    return (a < x && x < b) || (includeA && x === a) || (includeB && x === b);
  }

  /** Reduced into one full turn, from 0 on. */
  static moduloAngle(angle: number, radians = false): number {
    const turn = radians ? MathConsts.PI2 : 360;
    const rest = angle % turn;
    const reduced = rest < 0 ? rest + turn : rest + 0; // + 0 turns -0 into 0
    return reduced === turn ? 0 : reduced; // a tiny negative angle rounds up to the full turn
  }

  /** Reduced into [0, PI): the direction of a line, whichever way it runs. */
  static moduloPI(angle: number): number {
    return MathUtil.moduloAngle(angle, true) % MathConsts.PI;
  }

  static even(n: number): boolean {
    return (n & 1) === 0;
  }

  static integer(x: number): boolean {
    return x % 1 === 0;
  }

  /** True for powers of two and for 0. */
  static isp2(n: number): boolean {
    return (n & (n - 1)) === 0;
  }

  /** The remainder by a power of two. */
  static modulo(n: number, powerOfTwo: number): number {
    return n & (powerOfTwo - 1);
  }

  static log2(x: number): number {
    return Math.log(x) * MathConsts.LN2_1;
  }

  static log3(x: number): number {
    return Math.log(x) * MathConsts.LN3_1;
  }

  static log(x: number, base: number): number {
    return Math.log(x) / Math.log(base);
  }

  /** The fallback in place of not-a-number. */
  static __legal(x: number, fallback = 0): number {
    return Number.isNaN(x) ? fallback : x;
  }

  static sum(...values: number[]): number {
    return values.reduce((total, value) => total + value, 0);
  }
}

const SCALES = [1, 10, 100, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10];
const scaleOf = (digits: number): number => SCALES[digits] ?? 10 ** digits;
