/*
 * Describes a line in two ways at once: by a point with a unit direction, and by the coefficients
 * of two planes that meet in it. resolveOrient derives the planes from a point and a direction,
 * and resolveLine derives the point and direction from the planes. The setters change one number
 * and run the matching method again, so both descriptions stay in step. Both methods check their
 * input before they store anything, so a call they reject leaves the line as it was.
 */
import {
  ArgumentLineDirectionNotZero,
  ArgumentLinePlaneNotZero,
  ArgumentLinePlaneParallelError,
  ArgumentNumError,
} from '@edit/framework/errors/errors';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Geom3D } from './Geom3D';
import { Geom3DUtil } from './Geom3DUtil';
import { Matrix4LiteHelper } from './Matrix4LiteHelper';

const { X_AXIS, Y_AXIS, Z_AXIS, add, crossProduct, dotProduct, scaleBy, subtract } = Vector3DHelper;

/** Sine or cosine that is but the rounding of a double. */
const NOISE = 1e-9;

/** The coefficients of two planes, one after the other. */
type Planes = [A1: number, B1: number, C1: number, D1: number, A2: number, B2: number, C2: number, D2: number];

/** An endless line: a point and a direction, and also where two planes meet. */
export class Line3D extends Geom3D {
  /**
   * The point as given, or, for a line made from planes, one that resolveLine picks.
   */
  declare protected __point: Vector3;
  /** Of unit length; z is never negative. */
  declare protected __normal: Vector3;
  /**
   * Each plane is Ax + By + Cz + D = 0. Coefficients that were passed in are kept unscaled;
   * derived ones have unit normals at right angles to each other.
   */
  declare private __planes: Planes;

  /** Nothing: the x axis. Or two points, (point, dx, dy, dz), or the coefficients of two planes. */
  override parse(...args: any[]): void {
    const [p, q, dy, dz] = args;
    if (args.length === 0) this.resolveLine(0, 0, 1, 0, 0, 1, 0, 0);
    else if (args.length === 2) this.resolveDots(p, q);
    else if (args.length === 4) this.resolveOrient(p, q, dy, dz);
    else if (args.length === 8) this.resolveLine(...(args as Planes));
    else throw new ArgumentNumError(0, 2, 4, 8);
  }

  /**
   * Two equal points leave no direction, and resolveOrient throws.
   */
  resolveDots(p1: Vector3Like, p2: Vector3Like): void {
    this.resolveOrient(p1, p2.x - p1.x, p2.y - p1.y, p2.z - p1.z);
  }

  resolveOrient(p: Vector3Like, dx: number, dy: number, dz: number): void {
    if (!dx && !dy && !dz) throw new ArgumentLineDirectionNotZero();
    const way = new Vector3(dx, dy, dz);
    const upright = Vector3DUtil.direction(crossProduct(way, Z_AXIS));
    // The first plane's normal must be perpendicular to the line. An axis along which the line
    // doesn't move will do; upright serves only when all three parts differ from 0, so its zero
    // cross product for a vertical line is never used.
    const first = !dx ? X_AXIS : !dy ? Y_AXIS : !dz ? Z_AXIS : upright;
    const second = Vector3DUtil.direction(crossProduct(first, way));
    // Adding 0 turns -0 into 0. The point (0, 0, 5) with direction (1, 0, 0) gives the planes 0,
    // 1, 0, 0 and 0, 0, -1, 5, the latter being z = 5.
    this.__planes = [first, second].flatMap((n) => [n.x + 0, n.y + 0, n.z + 0, 0 - dotProduct(n, p)]) as Planes;
    this.__point = Vector3.from(p);
    this.__normal = upward(way);
  }

  resolveLine(...planes: Planes): void {
    const [A1, B1, C1, D1, A2, B2, C2, D2] = planes;
    const first = new Vector3(A1, B1, C1);
    const second = new Vector3(A2, B2, C2);
    const size = Math.hypot(A1, B1, C1) * Math.hypot(A2, B2, C2);
    if (size === 0) throw new ArgumentLinePlaneNotZero();
    const way = crossProduct(first, second);
    // The cross product's length is size times the sine of the angle between the normals, so the
    // test doesn't depend on how the coefficients are scaled.
    if (Math.hypot(way.x, way.y, way.z) <= NOISE * size) throw new ArgumentLinePlaneParallelError();
    this.__planes = planes;
    this.__normal = upward(way);
    // The line's point with a zero in the first coordinate that changes along it.
    const axis = [X_AXIS, Y_AXIS, Z_AXIS].find((each) => Math.abs(dotProduct(this.__normal, each)) > NOISE)!;
    // Scales the normals in place, so the cross product had to be taken first. For y = 2 and z =
    // 3, D1 is -2 and D2 is -3; the difference (0, -3, 2) crossed with the x axis gives the point
    // (0, 2, 3).
    scaleBy(first, D2);
    scaleBy(second, D1);
    const point = crossProduct(subtract(first, second), axis);
    scaleBy(point, 1 / dotProduct(way, axis));
    this.__point = new Vector3(point.x + 0, point.y + 0, point.z + 0);
  }

  /** Takes another point or direction. */
  protected rebuild(point: Vector3Like, { x, y, z }: Vector3Like): void {
    this.resolveOrient(point, x, y, z);
  }

  get normal(): Vector3 {
    return Vector3.from(this.__normal);
  }

  // Angles to the axes, 0 to PI / 2.

  get angleX(): number {
    return this.angleTo(X_AXIS);
  }

  get angleY(): number {
    return this.angleTo(Y_AXIS);
  }

  get angleZ(): number {
    return this.angleTo(Z_AXIS);
  }

  protected angleTo(axis: Vector3Like): number {
    // The line has no sense of direction here: 135 degrees between the vectors counts as 45.
    return Geom3DUtil.__limitPI_2(Vector3DHelper.angleBetween(this.__normal, axis));
  }

  // The point.

  get a(): number {
    return this.__point.x;
  }
  set a(x: number) {
    if (x !== this.a) this.rebuild({ ...this.__point, x }, this.__normal);
  }

  get b(): number {
    return this.__point.y;
  }
  set b(y: number) {
    if (y !== this.b) this.rebuild({ ...this.__point, y }, this.__normal);
  }

  get c(): number {
    return this.__point.z;
  }
  set c(z: number) {
    if (z !== this.c) this.rebuild({ ...this.__point, z }, this.__normal);
  }

  // The direction.

  get l(): number {
    return this.__normal.x;
  }
  /**
   * The direction is scaled to unit length again, so the value may not read back: m = 1 on (1, 0,
   * 0) gives about 0.707 for both l and m. A negative n turns the whole direction round.
   */
  set l(x: number) {
    if (x !== this.l) this.rebuild(this.__point, { ...this.__normal, x });
  }

  get m(): number {
    return this.__normal.y;
  }
  set m(y: number) {
    if (y !== this.m) this.rebuild(this.__point, { ...this.__normal, y });
  }

  get n(): number {
    return this.__normal.z;
  }
  set n(z: number) {
    if (z !== this.n) this.rebuild(this.__point, { ...this.__normal, z });
  }

  // The planes.

  get A1(): number {
    return this.__planes[0];
  }
  set A1(value: number) {
    this.modifyPlanes(0, value);
  }

  get B1(): number {
    return this.__planes[1];
  }
  set B1(value: number) {
    this.modifyPlanes(1, value);
  }

  get C1(): number {
    return this.__planes[2];
  }
  set C1(value: number) {
    this.modifyPlanes(2, value);
  }

  get D1(): number {
    return this.__planes[3];
  }
  set D1(value: number) {
    this.modifyPlanes(3, value);
  }

  get A2(): number {
    return this.__planes[4];
  }
  set A2(value: number) {
    this.modifyPlanes(4, value);
  }

  get B2(): number {
    return this.__planes[5];
  }
  set B2(value: number) {
    this.modifyPlanes(5, value);
  }

  get C2(): number {
    return this.__planes[6];
  }
  set C2(value: number) {
    this.modifyPlanes(6, value);
  }

  get D2(): number {
    return this.__planes[7];
  }
  set D2(value: number) {
    this.modifyPlanes(7, value);
  }

  /**
   * The line is solved anew after each single change, so a series of changes throws if it passes
   * through parallel planes. The stored point may move as well, even along the line.
   */
  private modifyPlanes(index: number, value: number): void {
    if (value !== this.__planes[index])
      this.resolveLine(...(this.__planes.map((plane, i) => (i === index ? value : plane)) as Planes));
  }

  override cloneAttributes(target: this): this {
    // Array and vectors are copied, so the two lines share no state.
    target.__planes = [...this.__planes];
    target.__point = Vector3.from(this.__point);
    target.__normal = Vector3.from(this.__normal);
    return target;
  }

  override transform(matrix: Matrix4Like): void {
    // Moving two points of the line handles translation and rotation alike; any stretching between
    // them drops out when the direction is scaled to unit length.
    const [p, q] = [this.__point, add(this.__point, this.__normal)];
    this.resolveDots(Matrix4LiteHelper.transformVector(matrix, p), Matrix4LiteHelper.transformVector(matrix, q));
  }
}

/** The direction of unit length, turned so that it doesn't lead down. */
function upward({ x, y, z }: Vector3Like): Vector3 {
  // A level direction, with z at 0, keeps its sense, so opposite level directions stay distinct,
  // while (0, 0, -2) becomes (0, 0, 1). Subtracting from 0 avoids the -0 that a plain minus would
  // give.
  return Vector3DUtil.direction(z < 0 ? { x: 0 - x, y: 0 - y, z: 0 - z } : { x: x + 0, y: y + 0, z: z + 0 });
}
