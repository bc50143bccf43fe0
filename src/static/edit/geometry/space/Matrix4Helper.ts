import type { Matrix4Like } from './Matrix4';
import { product, rotation, scaling, translation } from './transforms';
import { Vector3, type Vector3Like, Vector4 } from './Vector3';
import { Vector3DHelper } from './Vector3DHelper';

/** Changes 4x4 transforms in place. What is appended applies after the transforms already in the matrix. */
export class Matrix4Helper {
  /** Transforms flat coordinates (x0, y0, z0, x1 …) as points and appends them to `out`. */
  static transformVectors(m: Matrix4Like, list: readonly number[], out: number[]): void {
    if (list.length < 3 || list.length % 3) return;
    for (let i = 0; i < list.length; i += 3) {
      const { x, y, z } = Matrix4Helper.transformVector(m, new Vector3(list[i], list[i + 1], list[i + 2]));
      out.push(x, y, z);
    }
  }

  /** A transformed copy: three components as a point, four by the full product. */
  static transformVector<V extends Vector3Like>(m: Matrix4Like, v: V): V extends Vector4 ? Vector4 : Vector3 {
    const e = m.elements;
    const w = 'w' in v ? (v.w as number) : 1;
    const row = (i: number): number => e[i]! * v.x + e[i + 4]! * v.y + e[i + 8]! * v.z + e[i + 12]! * w;
    const result = 'w' in v ? new Vector4(row(0), row(1), row(2), row(3)) : new Vector3(row(0), row(1), row(2));
    return result as V extends Vector4 ? Vector4 : Vector3;
  }

  /** @param angle in radians @param axis of unit length, through the pivot */
  static appendRotation(m: Matrix4Like, angle: number, axis: Vector3Like, pivot?: Vector3Like | null): void {
    m.elements = product(rotation(angle, axis, pivot), m.elements);
  }

  static appendRotationX(m: Matrix4Like, angle: number, pivot?: Vector3Like | null): void {
    Matrix4Helper.appendRotation(m, angle, Vector3DHelper.X_AXIS, pivot);
  }

  static appendRotationY(m: Matrix4Like, angle: number, pivot?: Vector3Like | null): void {
    Matrix4Helper.appendRotation(m, angle, Vector3DHelper.Y_AXIS, pivot);
  }

  static appendRotationZ(m: Matrix4Like, angle: number, pivot?: Vector3Like | null): void {
    Matrix4Helper.appendRotation(m, angle, Vector3DHelper.Z_AXIS, pivot);
  }

  static appendTranslation(m: Matrix4Like, x: number, y: number, z: number): void {
    m.elements = product(translation(x, y, z), m.elements);
  }

  static appendScale(m: Matrix4Like, sx: number, sy: number, sz: number): void {
    m.elements = product(scaling(sx, sy, sz), m.elements);
  }
}
