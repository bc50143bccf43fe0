/*
 * Works on loose points in space: shifts them, compares them within a tolerance and converts them
 * to and from a plane's own two axes. It keeps no state. The two conversions belong together: one
 * yields dot products with the axes, the other divides by the axes' squared lengths, and both
 * throw unless the axes are perpendicular.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';
import {
  ArgumentTransformNorPerpendicularError,
  ArgumentTransformNotInPlaneError,
} from '@edit/framework/errors/errors';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';

export class Point3DUtil extends NoInstance {
  static negate(p: Vector3Like): Vector3 {
    return new Vector3(-p.x, -p.y, -p.z);
  }

  static offset(p: Vector3Like, direction: Vector3Like, distance: number): Vector3 {
    const way = Vector3DUtil.direction(direction);
    Vector3DHelper.scaleBy(way, distance);
    return Vector3DHelper.add(p, way);
  }

  /** @param theta from the +z axis @param phi in the xy plane from the +x axis */
  static polar(p: Vector3Like, r: number, theta: number, phi: number): Vector3 {
    // offset takes the angle above the xy plane, so theta = 0 becomes PI / 2, straight up.
    return Vector3DUtil.offset(p, r, phi, Math.PI / 2 - theta);
  }

  /**
   * Each coordinate is compared by itself, so the distance between equal points can exceed the
   * tolerance.
   */
  static equal(p: Vector3Like, q: Vector3Like, digits = -1): boolean {
    return MathUtil.equal(p.x, q.x, digits) && MathUtil.equal(p.y, q.y, digits) && MathUtil.equal(p.z, q.z, digits);
  }

  /** Within the box that a and b span. */
  static between(p: Vector3Like, a: Vector3Like, b: Vector3Like, digits = -1): boolean {
    return (['x', 'y', 'z'] as const).every((key) => MathUtil.between(p[key], a[key], b[key], digits));
  }

  /** A point of a plane in the plane's own axes, which needn't have unit length. */
  static fromD3ToD2(
    p: Vector3Like,
    origin: Vector3Like,
    xAxis: Vector3Like,
    yAxis: Vector3Like,
    digits = -1,
  ): { x: number; y: number } {
    const way = Vector3DHelper.subtract(p, origin);
    const normal = perpendicular(xAxis, yAxis, digits);
    // The normal is as long as both axes' lengths multiplied, and the height counts that many
    // times: with axes of length 10, 0.01 off the plane tests as 1.
    if (!MathUtil.isZero(Vector3DHelper.dotProduct(normal, way), digits)) throw new ArgumentTransformNotInPlaneError();
    // With axes (2, 0, 0) and (0, 3, 0), the way (4, 3, 0) becomes x = 8, y = 9.
    return { x: Vector3DHelper.dotProduct(way, xAxis), y: Vector3DHelper.dotProduct(way, yAxis) };
  }

  /** The way back from `fromD3ToD2`. */
  static fromD2ToD3(
    q: { x: number; y: number },
    origin: Vector3Like,
    xAxis: Vector3Like,
    yAxis: Vector3Like,
    digits = -1,
  ): Vector3 {
    // Called for its check alone; the normal isn't needed here.
    perpendicular(xAxis, yAxis, digits);
    // The axis length is in q.x once and comes in again with xAxis below, hence the square: 8 / 4
    // = 2, and 2 · (2, 0, 0) restores x = 4. Neither axis may have length 0.
    const along = q.x / Vector3DHelper.dotProduct(xAxis, xAxis);
    const across = q.y / Vector3DHelper.dotProduct(yAxis, yAxis);
    return new Vector3(
      origin.x + along * xAxis.x + across * yAxis.x,
      origin.y + along * xAxis.y + across * yAxis.y,
      origin.z + along * xAxis.z + across * yAxis.z,
    );
  }
}

function perpendicular(xAxis: Vector3Like, yAxis: Vector3Like, digits: number): Vector3 {
  if (!MathUtil.isZero(Vector3DHelper.dotProduct(xAxis, yAxis), digits))
    throw new ArgumentTransformNorPerpendicularError();
  return Vector3DHelper.crossProduct(xAxis, yAxis);
}
