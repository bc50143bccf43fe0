import { ArgumentArcNormalError, ArgumentNumError } from '@edit/framework/errors/errors';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Circle3D } from './Circle3D';
import { Matrix4LiteHelper } from './Matrix4LiteHelper';
import { Point3DUtil } from './Point3DUtil';

const { X_AXIS, Z_AXIS, crossProduct, dotProduct, subtract } = Vector3DHelper;

/** Decimal digits to which both ends lie in the arc's plane. */
const FLAT = 4;

/** Part of a circle, from start to end counter-clockwise as seen from the normal's tip, less than a full turn. */
export class Arc3D extends Circle3D {
  /** From the centre toward the ends, of unit length. */
  declare private __orientStart: Vector3;
  declare private __orientEnd: Vector3;
  declare private __start: Vector3;
  declare private __end: Vector3;

  /**
   * Nothing: half a turn about z, from (1, 0, 0) on. Or (centre, start, end, normal), or (centre, radius, two
   * perpendicular directions, and the angles of start and end in degrees, from the first direction toward the second).
   */
  override parse(...args: any[]): void {
    const [center, p, q, r, from, to] = args;
    if (args.length === 0) this.resolveArc1(new Vector3(), X_AXIS, { x: -1, y: 0, z: 0 }, Z_AXIS);
    else if (args.length === 4) this.resolveArc1(center, p, q, r);
    else if (args.length === 6) this.resolveArc2(center, p, q, r, from, to);
    else throw new ArgumentNumError(0, 4);
  }

  resolveArc1(center: Vector3Like, start: Vector3Like, end: Vector3Like, normal: Vector3Like): void {
    const ways = [subtract(start, center), subtract(end, center)] as const;
    if (!ways.every((way) => MathUtil.isZero(dotProduct(way, normal), FLAT))) throw new ArgumentArcNormalError();
    const orient = Vector3DUtil.direction(ways[0]);
    this.resolveCircle(center, Vector3DHelper.distance(start, center), orient, crossProduct(normal, orient));
    this.resolveEnds(start, end);
  }

  resolveArc2(
    center: Vector3Like,
    r: number,
    dirA: Vector3Like,
    dirB: Vector3Like,
    startDegrees: number,
    endDegrees: number,
  ): void {
    this.resolveCircle(center, r, dirA, dirB);
    const [start, end] = [startDegrees, endDegrees].map((degrees) => {
      const way = Vector3DUtil.rotate(subtract(this.__vertexA, this.__center), this.__normal, degrees);
      return Vector3DHelper.add(this.__center, way);
    }) as [Vector3, Vector3];
    this.resolveEnds(start, end);
  }

  private resolveEnds(start: Vector3Like, end: Vector3Like): void {
    this.__start = Vector3.from(start);
    this.__end = Vector3.from(end);
    this.__orientStart = Vector3DUtil.direction(subtract(start, this.__center));
    this.__orientEnd = Vector3DUtil.direction(subtract(end, this.__center));
  }

  get orientStart(): Vector3 {
    return Vector3.from(this.__orientStart);
  }

  get orientEnd(): Vector3 {
    return Vector3.from(this.__orientEnd);
  }

  get start(): Vector3 {
    return Vector3.from(this.__start);
  }

  get end(): Vector3 {
    return Vector3.from(this.__end);
  }

  override get r(): number {
    return super.r;
  }
  /** The ends move along. */
  override set r(value: number) {
    if (value === this.r) return;
    super.r = value;
    this.resolveEnds(
      Point3DUtil.offset(this.__center, this.__orientStart, value),
      Point3DUtil.offset(this.__center, this.__orientEnd, value),
    );
  }

  override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    target.resolveEnds(this.__start, this.__end);
    return target;
  }

  override h5transform(matrix: Matrix4Like): void {
    super.h5transform(matrix);
    this.resolveEnds(
      Matrix4LiteHelper.transformVector(matrix, this.__start),
      Matrix4LiteHelper.transformVector(matrix, this.__end),
    );
  }
}
