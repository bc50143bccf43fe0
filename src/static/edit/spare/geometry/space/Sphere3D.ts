/*
 * Keeps a sphere in two forms at once: centre with radius, and the factors of its equation.
 * resolvePR and resolveABCD each take one form and derive the other, and parse, the setters and
 * transform all go through them, so the two forms change together.
 */
import { ArgumentInvalidError, ArgumentNumError } from '@edit/framework/errors/errors';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Geom3D } from './Geom3D';
import { Matrix4LiteHelper } from './Matrix4LiteHelper';

type Coefficients = readonly [A: number, B: number, C: number, D: number];

/** Known by centre and radius, or by the factors of x² + y² + z² + A·x + B·y + C·z + D = 0. */
export class Sphere3D extends Geom3D {
  declare private __center: Vector3;
  declare private __r: number;
  declare private __coefficients: Coefficients;

  /** Nothing: radius 1 about the origin. Or a radius, (centre, radius), or A, B, C and D. */
  override parse(...args: any[]): void {
    const [p, q, C, D] = args;
    if (args.length === 0) this.resolvePR(new Vector3(), 1);
    else if (args.length === 1) this.resolvePR(new Vector3(), p);
    else if (args.length === 2) this.resolvePR(p, q);
    else if (args.length === 4) this.resolveABCD(p, q, C, D);
    else throw new ArgumentNumError(0, 1, 2, 4);
  }

  resolvePR(center: Vector3Like, r: number): void {
    const { x, y, z } = center;
    this.__center = Vector3.from(center);
    this.__r = r;
    // Multiplying out the squares gives these: centre (1, 2, 3) and radius 2 become -2, -4, -6 and
    // 1 + 4 + 9 - 4 = 10. Subtracting from 0 keeps a zero coordinate from turning into -0.
    this.__coefficients = [0 - 2 * x, 0 - 2 * y, 0 - 2 * z, x * x + y * y + z * z - r * r];
  }

  /** Coefficients that no point satisfies are refused. */
  resolveABCD(A: number, B: number, C: number, D: number): void {
    // The squared radius, by completing the squares: -2, -4, -6 and 10 give 56 / 4 - 10 = 4, so
    // the radius is 2.
    const square = (A * A + B * B + C * C) / 4 - D;
    // Negated so that NaN is refused as well, while 0 passes as a single point. It stands before
    // the assignments, so a refused change leaves the sphere as it was.
    if (!(square >= 0)) throw new ArgumentInvalidError();
    this.__center = new Vector3(0 - A / 2, 0 - B / 2, 0 - C / 2);
    this.__r = Math.sqrt(square);
    this.__coefficients = [A, B, C, D];
  }

  get center(): Vector3 {
    return Vector3.from(this.__center);
  }
  set center(p: Vector3Like) {
    this.resolvePR(p, this.__r);
  }

  get r(): number {
    return this.__r;
  }
  set r(value: number) {
    this.resolvePR(this.__center, value);
  }

  get A(): number {
    return this.__coefficients[0];
  }
  set A(value: number) {
    // B, C and D stay, so the radius changes along with the centre, and a value that leaves no
    // sphere throws.
    if (value !== this.A) this.resolveABCD(value, this.B, this.C, this.D);
  }

  get B(): number {
    return this.__coefficients[1];
  }
  set B(value: number) {
    if (value !== this.B) this.resolveABCD(this.A, value, this.C, this.D);
  }

  get C(): number {
    return this.__coefficients[2];
  }
  set C(value: number) {
    if (value !== this.C) this.resolveABCD(this.A, this.B, value, this.D);
  }

  get D(): number {
    return this.__coefficients[3];
  }
  set D(value: number) {
    if (value !== this.D) this.resolveABCD(this.A, this.B, this.C, value);
  }

  override cloneAttributes(target: this): this {
    target.__center = this.center;
    target.__r = this.__r;
    // Can be shared, since the resolve methods replace the tuple and never write into it.
    target.__coefficients = this.__coefficients;
    return target;
  }

  override transform(matrix: Matrix4Like): void {
    this.resolvePR(Matrix4LiteHelper.transformVector(matrix, this.__center), this.__r);
  }
}
