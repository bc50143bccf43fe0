/*
 * Holds an endless plane as four coefficients plus a unit normal derived from them. parse picks a
 * resolver by the number of arguments, and each resolver ends in resolvePlane, which writes
 * coefficients and normal together. The coefficient setters and cloneAttributes take the same way,
 * so the normal follows each such change. A transform goes through points instead: threePoints
 * supplies three, the matrix moves them, and resolveDots builds the plane anew.
 */
import {
  ArgumentInvalidError,
  ArgumentNumError,
  ArgumentPlaneCollinearError,
  ArgumentPlaneNotZeroError,
} from '@edit/framework/errors/errors';
import { MathConsts } from '@edit/geometry/MathConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Geom3D } from './Geom3D';
import { Matrix4LiteHelper } from './Matrix4LiteHelper';

type Numbers3 = [number, number, number];
type Points3 = [Vector3Like, Vector3Like, Vector3Like];

const isPoint = (value: unknown): value is Vector3Like => typeof value === 'object' && value !== null && 'z' in value;

/** Kept as the factors of A·x + B·y + C·z + D = 0. They aren't normalised: (A, B, C) needn't have the length 1. */
export class Plane3D extends Geom3D {
  /**
   * With declare no field is emitted, so values that __initProp sets during a base constructor
   * wouldn't be reset to undefined.
   */
  declare protected __A: number;
  declare protected __B: number;
  declare protected __C: number;
  declare protected __D: number;
  declare protected __normal: Vector3;

  protected override __initProp(): void {
    super.__initProp();
    this.__A = this.__B = this.__D = 0;
    this.__C = 1;
    this.__normal = new Vector3(0, 0, 1);
  }

  /** Nothing: z = 0. Or (point, normal), three points, the three intercepts, or A, B, C and D. */
  override parse(...args: unknown[]): void {
    if (args.length === 0) this.resolvePlane(0, 0, 1, 0);
    else if (args.length === 2) this.resolveDotNo(args[0] as Vector3Like, args[1] as Vector3Like);
    else if (args.length === 3) this.resolveThree(...(args as Numbers3 | Points3));
    else if (args.length === 4) this.resolvePlane(...(args as [...Numbers3, number]));
    else throw new ArgumentNumError(0, 3, 4);
  }

  resolvePlane(A: number, B: number, C: number, D: number): void {
    // NaN counts as zero here. The check stands before the first write, so a refused call leaves
    // the old plane whole.
    if (!A && !B && !C) throw new ArgumentPlaneNotZeroError();
    [this.__A, this.__B, this.__C, this.__D] = [A, B, C, D];
    // A new vector each time: a normal handed out earlier keeps its old direction.
    this.__normal = new Vector3(A, B, C);
    Vector3DUtil.normalize(this.__normal);
  }

  /**
   * D is chosen so that the point solves the equation: point (0, 0, 5) and normal (0, 0, 2) give D
   * = -10, so 2z - 10 = 0.
   */
  resolveDotNo(point: Vector3Like, normal: Vector3Like): void {
    this.resolvePlane(normal.x, normal.y, normal.z, -Vector3DHelper.dotProduct(normal, point));
  }

  resolveThree(...args: Numbers3 | Points3): void {
    if (args.every(isPoint)) this.resolveDots(...(args as Points3));
    else if (args.some((value) => Number.isNaN(Number(value)))) throw new ArgumentInvalidError();
    else this.resolveInter(...(args as Numbers3));
  }

  /** Seen from the normal's tip the points run counter-clockwise. */
  resolveDots(p1: Vector3Like, p2: Vector3Like, p3: Vector3Like): void {
    const a = Vector3DHelper.subtract(p2, p1);
    const b = Vector3DHelper.subtract(p3, p1);
    const angle = Vector3DHelper.angleBetween(a, b);
    // Angles of 0 and PI both leave the remainder 0: the points lie on one line and the cross
    // product gives no direction.
    if (MathUtil.isZero(angle % Math.PI, MathConsts.ACCURACY)) throw new ArgumentPlaneCollinearError();
    const normal = Vector3DHelper.crossProduct(a, b);
    Vector3DUtil.normalize(normal);
    this.resolveDotNo(p1, normal);
  }

  /** From where the plane cuts the axes. */
  resolveInter(a: number, b: number, c: number): void {
    // This is x/a + y/b + z/c = 1 times abc: cuts at 1, 2 and 3 give 6x + 3y + 2z - 6 = 0. Two
    // cuts at 0 make all three factors 0, and resolvePlane throws.
    this.resolvePlane(b * c, a * c, a * b, -a * b * c);
  }

  get A(): number {
    return this.__A;
  }
  set A(value: number) {
    // Order matters when the plane turns: from (0, 0, 1) to (1, 0, 0), set A before C, or all
    // three are 0 for a moment and resolvePlane throws.
    if (value !== this.__A) this.resolvePlane(value, this.__B, this.__C, this.__D);
  }

  get B(): number {
    return this.__B;
  }
  set B(value: number) {
    if (value !== this.__B) this.resolvePlane(this.__A, value, this.__C, this.__D);
  }

  get C(): number {
    return this.__C;
  }
  set C(value: number) {
    if (value !== this.__C) this.resolvePlane(this.__A, this.__B, value, this.__D);
  }

  get D(): number {
    return this.__D;
  }
  set D(value: number) {
    if (value !== this.__D) this.resolvePlane(this.__A, this.__B, this.__C, value);
  }

  /** Where the plane cuts the x axis: infinite when it runs along it, 0 when it holds it. */
  get u(): number {
    return intercept(this.__A, this.__D);
  }

  get v(): number {
    return intercept(this.__B, this.__D);
  }

  get w(): number {
    return intercept(this.__C, this.__D);
  }

  /**
   * The stored vector, not a copy: writing to it leaves A, B, C and D behind.
   */
  get normal(): Vector3 {
    return this.__normal;
  }

  override cloneAttributes(target: this): this {
    target.resolvePlane(this.__A, this.__B, this.__C, this.__D);
    return target;
  }

  /** Moves the plane, whatever its position to the axes. */
  h5transform(matrix: Matrix4Like): void {
    // The normal comes from the moved points' order, so mirroring x turns the normal of z = 0
    // round to (0, 0, -1).
    const [p1, p2, p3] = threePoints(this).map((p) => Matrix4LiteHelper.transformVector(matrix, p));
    this.resolveDots(p1!, p2!, p3!);
  }

  override transform(matrix: Matrix4Like): void {
    this.h5transform(matrix);
  }
}

/**
 * For 2x - 6 = 0 this gives 6 / 2 = 3. Adding 0 turns -0 into 0.
 */
const intercept = (coefficient: number, D: number): number => MathUtil.__legal(-D / coefficient) + 0;

/** The foot of the origin and two points beside it, in the order that gives the normal back. */
export function threePoints(plane: Plane3D): [Vector3, Vector3, Vector3] {
  const { normal, A, B, C, D } = plane;
  const foot = new Vector3(A, B, C);
  // Dividing by the squared length allows for factors of any size: 2z - 10 = 0 scales (0, 0, 2) by
  // 10 / 4 to (0, 0, 5).
  Vector3DHelper.scaleBy(foot, -D / (A * A + B * B + C * C));
  // An axis nearly parallel to the normal would make the cross product almost vanish; from 0.9 on,
  // y is the one well away from it.
  const flat = Math.abs(normal.x) < 0.9 ? Vector3DHelper.X_AXIS : Vector3DHelper.Y_AXIS;
  const side = Vector3DHelper.crossProduct(normal, flat);
  return [foot, Vector3DHelper.add(foot, side), Vector3DHelper.add(foot, Vector3DHelper.crossProduct(normal, side))];
}
