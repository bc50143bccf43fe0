import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Vector3, Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { type Plane3D, threePoints } from './Plane3D';

export class Plane3DUtil extends NoInstance {
  /** In mm for planes with a normal of unit length only; positive on the side the normal points to. */
  static distance({ A, B, C, D }: Plane3D, p: Vector3Like): number {
    return (A * p.x + B * p.y + C * p.z + D) / (A * A + B * B + C * C);
  }

  static evalX({ A, B, C, D }: Plane3D, y: number, z: number): number {
    return A === 0 ? Infinity : -(B * y + C * z + D) / A;
  }

  static evalY({ A, B, C, D }: Plane3D, x: number, z: number): number {
    return B === 0 ? Infinity : -(A * x + C * z + D) / B;
  }

  static evalZ({ A, B, C, D }: Plane3D, x: number, y: number): number {
    return C === 0 ? -Infinity : -(A * x + B * y + D) / C;
  }

  /** What the planes have in common: 0 nothing, 1 a line, 2 everything. */
  static nexus(p1: Plane3D, p2: Plane3D, digits = -1): 0 | 1 | 2 {
    const { x, y, z } = Vector3DHelper.crossProduct(p1.normal, p2.normal);
    if (!MathUtil.isZero(Math.hypot(x, y, z), digits)) return 1;
    const key = (['A', 'B', 'C'] as const).find((name) => p1[name] !== 0)!;
    const bothThroughOrigin = p1.D === 0 && p2.D === 0;
    return bothThroughOrigin || MathUtil.equal(p1[key] / p2[key], p1.D / p2.D, digits) ? 2 : 0;
  }

  /** 0 on the plane, 1 on the normal's side, -1 on the other. */
  static nexusPoint(plane: Plane3D, p: Vector3Like, digits = -1): -1 | 0 | 1 {
    return MathUtil.normal(Plane3DUtil.distance(plane, p), true, digits);
  }

  static normal(p1: Vector3Like, p2: Vector3Like, p3: Vector3Like): Vector3 {
    const normal = Vector3DHelper.crossProduct(Vector3DHelper.subtract(p2, p1), Vector3DHelper.subtract(p3, p1));
    Vector3DUtil.normalize(normal);
    return normal;
  }

  /** The foot of the perpendicular from the point. */
  static projectPoint(plane: Plane3D, p: Vector3Like): Vector3 {
    const way = { x: plane.A, y: plane.B, z: plane.C };
    Vector3DHelper.scaleBy(way, Plane3DUtil.distance(plane, p));
    return Vector3DHelper.subtract(p, way);
  }

  /** Three points that span the plane. */
  static __intercept(plane: Plane3D): [Vector3, Vector3, Vector3] {
    return threePoints(plane);
  }
}
