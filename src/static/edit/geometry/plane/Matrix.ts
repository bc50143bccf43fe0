import { Matrix2DHelper } from './Matrix2DHelper';
import type { Point, PointLike } from './Point';

/** The six numbers of a plane transform; the renderer's matrices have them too. */
export interface MatrixLike {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

/**
 * A transformation of the plane, with the fields of the canvas: a and b are where the x axis goes, c and d where the y
 * axis goes. What is added to it, such as a turn, comes last.
 */
export class Matrix implements MatrixLike {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;

  constructor(a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0) {
    this.a = a;
    this.b = b;
    this.c = c;
    this.d = d;
    this.tx = tx;
    this.ty = ty;
  }

  translate(dx: number, dy: number): this {
    this.tx += dx;
    this.ty += dy;
    return this;
  }

  scale(sx: number, sy: number): this {
    this.a *= sx;
    this.c *= sx;
    this.tx *= sx;
    this.b *= sy;
    this.d *= sy;
    this.ty *= sy;
    return this;
  }

  /** @param angle in radians, from x toward y: clockwise on the canvas */
  rotate(angle: number): this {
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const { a, c, tx } = this;
    this.a = a * cos - this.b * sin;
    this.b = a * sin + this.b * cos;
    this.c = c * cos - this.d * sin;
    this.d = c * sin + this.d * cos;
    this.tx = tx * cos - this.ty * sin;
    this.ty = tx * sin + this.ty * cos;
    return this;
  }

  apply(p: PointLike): Point {
    return Matrix2DHelper.transformPoint(this, p);
  }

  clone(): Matrix {
    return new Matrix(this.a, this.b, this.c, this.d, this.tx, this.ty);
  }
}
