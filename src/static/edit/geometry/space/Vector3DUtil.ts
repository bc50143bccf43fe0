import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '../MathUtil';
import { Vector3, type Vector3Like } from './Vector3';
import { Vector3DHelper } from './Vector3DHelper';

/** Normalising again brings lengths such as 1 - 1e-16 to exactly 1. */
const NORMALIZE_ROUNDS = 5;

export class Vector3DUtil extends NoInstance {
  /** Signed, about a unit axis: positive when a turns to b counter-clockwise seen from the axis' tip. */
  static angle(a: Vector3Like, b: Vector3Like, axis: Vector3Like): number {
    return Math.atan2(
      Vector3DHelper.dotProduct(Vector3DHelper.crossProduct(a, b), axis),
      Vector3DHelper.dotProduct(a, b),
    );
  }

  /** Length of the polyline through the points. */
  static distance(...points: [Vector3Like, Vector3Like, ...Vector3Like[]]): number {
    let length = 0;
    for (let i = 1; i < points.length; i++) length += Vector3DHelper.distance(points[i - 1]!, points[i]!);
    return length;
  }

  /** Points from p1 toward p2. With offsets they lie further apart than the step, which is taken of the shortened way. */
  static getVector3Ds(p1: Vector3Like, p2: Vector3Like, step: number, startOffset = 0, endOffset = 0): Vector3[] {
    const length = Vector3DHelper.distance(p1, p2);
    const share = step / (length - startOffset - endOffset);
    const points: Vector3[] = [];
    if (!(share > 0 && share <= 1)) return points;
    const end = 1 - endOffset / length;
    for (let i = 0, f = startOffset / length; f < end; f = startOffset / length + ++i * share)
      points.push(Vector3DUtil.interpolate(p2, p1, f));
    return points;
  }

  /** p1 at 1, p2 at 0. */
  static interpolate(p1: Vector3Like, p2: Vector3Like, f: number): Vector3 {
    return new Vector3(p2.x + f * (p1.x - p2.x), p2.y + f * (p1.y - p2.y), p2.z + f * (p1.z - p2.z));
  }

  /** Changes the vector itself; a zero vector stays. */
  static normalize(v: Vector3Like): void {
    for (let i = 0; i < NORMALIZE_ROUNDS; i++) {
      const length = Math.hypot(v.x, v.y, v.z);
      if (length === 1 || length === 0) break;
      Vector3DHelper.scaleBy(v, 1 / length);
    }
    if (v.x === 1) Vector3DHelper.copyFrom(v, Vector3DHelper.X_AXIS);
    else if (v.y === 1) Vector3DHelper.copyFrom(v, Vector3DHelper.Y_AXIS);
    else if (v.z === 1) Vector3DHelper.copyFrom(v, Vector3DHelper.Z_AXIS);
  }

  /** A copy of unit length; zero for a zero vector. */
  static direction(v: Vector3Like): Vector3 {
    const unit = Vector3.from(v);
    Vector3DUtil.normalize(unit);
    return unit;
  }

  /** @param angleXY from the x axis, in the xy plane @param angleZ from that plane toward +z */
  static offset(p: Vector3Like, distance: number, angleXY: number, angleZ: number): Vector3 {
    const flat = distance * Math.cos(angleZ);
    return new Vector3(
      p.x + flat * Math.cos(angleXY),
      p.y + flat * Math.sin(angleXY),
      p.z + distance * Math.sin(angleZ),
    );
  }

  /** About a unit axis through the origin, counter-clockwise seen from its tip. */
  static rotate(v: Vector3Like, axis: Vector3Like, degrees: number): Vector3 {
    const angle = MathUtil.angleToRadian(degrees);
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const side = Vector3DHelper.crossProduct(axis, v);
    const along = Vector3DHelper.dotProduct(axis, v) * (1 - cos);
    return new Vector3(
      v.x * cos + side.x * sin + axis.x * along,
      v.y * cos + side.y * sin + axis.y * along,
      v.z * cos + side.z * sin + axis.z * along,
    );
  }
}
