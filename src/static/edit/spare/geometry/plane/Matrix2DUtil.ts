import { NoInstance } from '@edit/framework/core/NoInstance';
import type { Matrix } from '@edit/geometry/plane/Matrix';

export class Matrix2DUtil extends NoInstance {
  /** Adds to the matrix: scale and turn about the pivot (px, py), then move by (tx, ty). */
  static transform(
    matrix: Pick<Matrix, 'translate' | 'scale' | 'rotate'>,
    tx = 0,
    ty = 0,
    sx = 1,
    sy = 1,
    rotation = 0,
    px = 0,
    py = 0,
  ): void {
    matrix.translate(-px, -py);
    matrix.scale(sx, sy);
    matrix.rotate(rotation);
    matrix.translate(px + tx, py + ty);
  }
}
