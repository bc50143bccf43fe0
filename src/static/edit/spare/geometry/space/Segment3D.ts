import { ArgumentNumError } from '@edit/framework/errors/errors';
import { MathConsts } from '@edit/geometry/MathConsts';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Line3D } from './Line3D';
import { Matrix4LiteHelper } from './Matrix4LiteHelper';
import { Point3DUtil } from './Point3DUtil';

/** A segment from start to end. As a line, whose direction never leads down, it is the endless one through both. */
export class Segment3D extends Line3D {
  declare private __start: Vector3;
  declare private __end: Vector3;
  /** From start to end. */
  declare private __way: Vector3;

  /**
   * Nothing: from the origin to (1, 0, 0). Or both ends, the end as seen from the origin, or (start, length, angle from
   * the z axis, angle in the xy plane from the x axis).
   */
  override parse(...args: any[]): void {
    const [p, q, r, s] = args;
    if (args.length === 0) this.resolveUVW(1, 0, 0);
    else if (args.length === 2) this.resolvePoints(p, q);
    else if (args.length === 3) this.resolveUVW(p, q, r);
    else if (args.length === 4) this.resolvePolar(p, q, r, s);
    else throw new ArgumentNumError(0, 2, 3, 4);
  }

  resolvePoints(start: Vector3Like, end: Vector3Like): void {
    this.resolveSegment(start.x, start.y, start.z, end.x, end.y, end.z);
  }

  resolveSegment(x1: number, y1: number, z1: number, x2: number, y2: number, z2: number): void {
    this.place(new Vector3(x1, y1, z1), new Vector3(x2, y2, z2), new Vector3(x2 - x1, y2 - y1, z2 - z1));
  }

  resolveUVW(u: number, v: number, w: number): void {
    this.resolveOrient(new Vector3(), u, v, w);
  }

  resolvePolar(start: Vector3Like, length: number, polar: number, azimuth: number): void {
    const { x, y, z } = Point3DUtil.polar(new Vector3(), length, polar, azimuth);
    this.resolveOrient(start, x, y, z);
  }

  override resolveOrient(start: Vector3Like, u: number, v: number, w: number): void {
    const way = new Vector3(u, v, w);
    this.place(Vector3.from(start), Vector3DHelper.add(start, way), way);
  }

  /** The segment moves onto the new line, to that line's own point. */
  override resolveLine(...planes: Parameters<Line3D['resolveLine']>): void {
    super.resolveLine(...planes);
    this.rebuild(this.__point, this.__normal);
  }

  private place(start: Vector3, end: Vector3, way: Vector3): void {
    super.resolveOrient(start, way.x, way.y, way.z);
    this.__start = start;
    this.__end = end;
    this.__way = way;
  }

  /** Length and sense stay. */
  protected override rebuild(point: Vector3Like, direction: Vector3Like): void {
    const way = Vector3DUtil.direction(direction);
    Vector3DHelper.scaleBy(way, this.w < 0 ? -this.size : this.size);
    this.resolveOrient(point, way.x, way.y, way.z);
  }

  private get size(): number {
    return Math.hypot(this.u, this.v, this.w);
  }

  get start(): Vector3 {
    return Vector3.from(this.__start);
  }
  set start(p: Vector3Like) {
    if (!Point3DUtil.equal(p, this.__start, MathConsts.ACCURACY)) this.resolvePoints(p, this.__end);
  }

  get end(): Vector3 {
    return Vector3.from(this.__end);
  }
  set end(p: Vector3Like) {
    if (!Point3DUtil.equal(p, this.__end, MathConsts.ACCURACY)) this.resolvePoints(this.__start, p);
  }

  // From start to end.

  get u(): number {
    return this.__way.x;
  }
  set u(value: number) {
    if (value !== this.u) this.resolveOrient(this.__start, value, this.v, this.w);
  }

  get v(): number {
    return this.__way.y;
  }
  set v(value: number) {
    if (value !== this.v) this.resolveOrient(this.__start, this.u, value, this.w);
  }

  get w(): number {
    return this.__way.z;
  }
  set w(value: number) {
    if (value !== this.w) this.resolveOrient(this.__start, this.u, this.v, value);
  }

  /** From 0 to PI. */
  protected override angleTo(axis: Vector3Like): number {
    return Vector3DHelper.angleBetween(this.__normal, axis);
  }

  // The angle about each axis.

  get rotationX(): number {
    return Math.atan2(this.w, this.v);
  }

  get rotationY(): number {
    return Math.atan2(this.u, this.w);
  }

  get rotationZ(): number {
    return Math.atan2(this.v, this.u);
  }

  /** In the xy plane, from the x axis. */
  get phi(): number {
    return this.rotationZ;
  }

  /** From the z axis. */
  get theta(): number {
    return Math.acos(this.w / this.size);
  }

  override cloneAttributes(target: this): this {
    target.__start = this.start;
    target.__end = this.end;
    target.__way = Vector3.from(this.__way);
    return super.cloneAttributes(target);
  }

  override transform(matrix: Matrix4Like): void {
    this.resolvePoints(
      Matrix4LiteHelper.transformVector(matrix, this.__start),
      Matrix4LiteHelper.transformVector(matrix, this.__end),
    );
  }
}
