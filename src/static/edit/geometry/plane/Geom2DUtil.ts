import { NoInstance } from '@edit/framework/core/NoInstance';
import { Matrix } from './Matrix';
import type { MatrixLike } from './Matrix';
import type { PointLike } from './Point';

/** Any figure of the plane. */
export interface Transformable {
  transform(matrix: MatrixLike): void;
}

/** Changes figures in place, whatever their kind. */
export class Geom2DUtil extends NoInstance {
  /** Numeric texts count as numbers: some distances come straight from stored records. */
  static move(shape: Transformable, dx: number | string, dy: number | string): void {
    shape.transform(new Matrix().translate(Number(dx), Number(dy)));
  }

  /** @param pivot the origin when left out */
  static rotate(shape: Transformable, angle: number, pivot?: PointLike | null): void {
    const matrix = new Matrix();
    if (pivot) matrix.translate(-pivot.x, -pivot.y).rotate(angle).translate(pivot.x, pivot.y);
    else matrix.rotate(angle);
    shape.transform(matrix);
  }

  /** About the origin. */
  static scale(shape: Transformable, sx: number, sy: number): void {
    shape.transform(new Matrix().scale(sx, sy));
  }
}
