import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { computed } from '@edit/geometry/plane/computed';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { Geom3DUtil } from './Geom3DUtil';
import { Line3D } from './Line3D';
import { Plane3D } from './Plane3D';

const { add, angleBetween, crossProduct, dotProduct, scaleBy, subtract } = Vector3DHelper;

export class Line3DUtil extends NoInstance {
  /** Between two lines, 0 to PI / 2. */
  static angle(l1: Line3D, l2: Line3D): number {
    return Geom3DUtil.__limitPI_2(angleBetween(l1.normal, l2.normal));
  }

  /** Between a line and a plane, 0 to PI / 2. */
  static anglePlane(line: Line3D, plane: Plane3D): number {
    return Math.abs(Math.PI / 2 - angleBetween(line.normal, plane.normal));
  }

  static intersect(l1: Line3D, l2: Line3D, digits = -1): Vector3 | null {
    if (Line3DUtil.nexus(l1, l2, digits) !== 1) return null;
    // The plane that holds the first line and stands upright on the plane of both.
    const normal = crossProduct(crossProduct(l1.normal, l2.normal), l1.normal);
    return Line3DUtil.intersectPlane(l2, new Plane3D(pointOf(l1), normal), digits);
  }

  /** Null when the line runs along the plane. */
  static intersectPlane(line: Line3D, plane: Plane3D, digits = -1): Vector3 | null {
    const { rise, height } = approach(line, plane);
    return MathUtil.isZero(rise, computed(digits)) ? null : along(line, -height / rise);
  }

  /** 2 for the same line, 0 for parallel ones, 1 for lines that cross, -1 for lines that pass each other. */
  static nexus(l1: Line3D, l2: Line3D, digits = -1): -1 | 0 | 1 | 2 {
    const across = crossProduct(l1.normal, l2.normal);
    if (MathUtil.isZero(Math.hypot(across.x, across.y, across.z), computed(digits)))
      return Line3DUtil.nexusPoint(l2, pointOf(l1), digits) ? 2 : 0;
    const volume = dotProduct(subtract(pointOf(l2), pointOf(l1)), across);
    return MathUtil.isZero(volume, computed(digits)) ? 1 : -1;
  }

  /** 2 when the line lies in the plane, 0 when it runs beside it, 1 when it crosses it. */
  static nexusPlane(line: Line3D, plane: Plane3D, digits = -1): 0 | 1 | 2 {
    const { rise, height } = approach(line, plane);
    if (!MathUtil.isZero(rise, computed(digits))) return 1;
    return MathUtil.isZero(height, computed(digits)) ? 2 : 0;
  }

  /** 1 when the point lies on the line. */
  static nexusPoint(line: Line3D, p: Vector3Like, digits = -1): 0 | 1 {
    return MathUtil.isZero(Line3DUtil.distance(line, p), computed(digits)) ? 1 : 0;
  }

  /** The foot of the perpendicular from the point. */
  static projectPoint(line: Line3D, p: Vector3Like): Vector3 {
    return along(line, dotProduct(subtract(p, pointOf(line)), line.normal));
  }

  static distance(line: Line3D, p: Vector3Like): number {
    return Vector3DHelper.distance(Line3DUtil.projectPoint(line, p), p);
  }

  /** Null for a line upright on the plane: its projection is a point. */
  static projectPlane(line: Line3D, plane: Plane3D): Line3D | null {
    const { A, B, C, D } = plane;
    const upright = crossProduct(plane.normal, line.normal);
    if (MathUtil.isZero(Math.hypot(upright.x, upright.y, upright.z), computed(-1))) return null;
    const { x, y, z } = Vector3DUtil.direction(upright);
    return new Line3D(x, y, z, -dotProduct({ x, y, z }, pointOf(line)), A, B, C, D);
  }
}

const pointOf = ({ a, b, c }: Line3D): Vector3 => new Vector3(a, b, c);

/** The line's point moved by a distance. */
function along(line: Line3D, distance: number): Vector3 {
  const way = line.normal;
  scaleBy(way, distance);
  return add(pointOf(line), way);
}

/** How high the line's point lies above the plane, in mm, and how much the line rises per mm. */
function approach(line: Line3D, { A, B, C, D }: Plane3D): { rise: number; height: number } {
  const normal = { x: A, y: B, z: C };
  const size = Math.hypot(A, B, C);
  return {
    rise: dotProduct(normal, line.normal) / size,
    height: (dotProduct(normal, pointOf(line)) + D) / size,
  };
}
