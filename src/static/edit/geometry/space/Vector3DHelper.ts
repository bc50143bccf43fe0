import { Vector3, type Vector3Like } from './Vector3';

/** Vector arithmetic; answers are new vectors unless an operation says otherwise. */
export class Vector3DHelper {
  // Shared: nobody may change them.
  static readonly X_AXIS: Readonly<Vector3Like> = Object.freeze(new Vector3(1, 0, 0));
  static readonly Y_AXIS: Readonly<Vector3Like> = Object.freeze(new Vector3(0, 1, 0));
  static readonly Z_AXIS: Readonly<Vector3Like> = Object.freeze(new Vector3(0, 0, 1));

  static dotProduct(a: Vector3Like, b: Vector3Like): number {
    return a.x * b.x + a.y * b.y + a.z * b.z;
  }

  static crossProduct(a: Vector3Like, b: Vector3Like): Vector3 {
    return new Vector3(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
  }

  /** From 0 to PI. */
  static angleBetween(a: Vector3Like, b: Vector3Like): number {
    const lengths = Math.hypot(a.x, a.y, a.z) * Math.hypot(b.x, b.y, b.z);
    return Math.acos(Math.max(-1, Math.min(1, Vector3DHelper.dotProduct(a, b) / lengths)));
  }

  static add(a: Vector3Like, b: Vector3Like): Vector3 {
    return new Vector3(a.x + b.x, a.y + b.y, a.z + b.z);
  }

  static subtract(a: Vector3Like, b: Vector3Like): Vector3 {
    return new Vector3(a.x - b.x, a.y - b.y, a.z - b.z);
  }

  /** Changes the vector itself. */
  static scaleBy(v: Vector3Like, factor: number): void {
    v.x *= factor;
    v.y *= factor;
    v.z *= factor;
  }

  static distance(a: Vector3Like, b: Vector3Like): number {
    return Math.hypot(a.x - b.x, a.y - b.y, a.z - b.z);
  }

  /** Changes the target. */
  static copyFrom(target: Vector3Like, source: Vector3Like): void {
    target.x = source.x;
    target.y = source.y;
    target.z = source.z;
  }
}
