import { MathUtil } from '@edit/geometry/MathUtil';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { product, rotation } from '@edit/geometry/space/transforms';
import type { Vector3Like } from '@edit/geometry/space/Vector3';

/** Changes 4x4 transforms in place. Its rotations apply before the transforms already in the matrix. */
export class Matrix4LiteHelper {
  static readonly transformVector = Matrix4Helper.transformVector;

  static appendRotation<M extends Matrix4Like>(m: M, angle: number, axis: Vector3Like, pivot?: Vector3Like | null): M {
    m.elements = product(m.elements, rotation(angle, axis, pivot));
    return m;
  }

  static appendRotationAngle<M extends Matrix4Like>(
    m: M,
    degrees: number,
    axis: Vector3Like,
    pivot?: Vector3Like | null,
  ): M {
    return Matrix4LiteHelper.appendRotation(m, MathUtil.angleToRadian(degrees), axis, pivot);
  }

  /** Loads stored elements, column by column; an incomplete list changes nothing. */
  static rawData(m: Matrix4Like, values?: readonly number[] | null): void {
    if (values?.length === 16) m.elements = values.map(Number);
  }
}
