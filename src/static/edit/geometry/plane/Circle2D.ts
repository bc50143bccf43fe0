/*
 * Keeps a circle as an ellipse whose two semi-axes are the same number, at angle 0. Parsing, the
 * radius setters and transform all end in resolveCircle, which passes the radius twice to the
 * inherited resolveEllipse; that writes fields, centre and vertices together.
 */
import { ArgumentCircleRLargerZeroError, ArgumentInvalidError, ArgumentNumError } from '@edit/framework/errors/errors';
import { Ellipse2D } from './Ellipse2D';
import { Matrix2DHelper } from './Matrix2DHelper';
import type { MatrixLike } from './Matrix';
import { Point } from './Point';
import type { PointLike } from './Point';

/** An ellipse with equal semi-axes, never turned. */
export class Circle2D extends Ellipse2D {
  /** Radius 1 about the origin. */
  constructor();
  /** Through a point, or with a radius. */
  constructor(through: PointLike | number, center: PointLike);
  constructor(r: number, h: number, k: number);
  constructor(...args: unknown[]) {
    super(...(args as []));
  }

  override parse(...args: any[]): void {
    this.__initProp();
    const [p, q, k] = args;
    if (args.length === 0) this.resolveCircle(1, 0, 0);
    else if (args.length === 3) this.resolveCircle(p, q, k);
    else if (args.length !== 2) throw new ArgumentNumError(0, 2, 3);
    else if (typeof q !== 'object' || q === null) throw new ArgumentInvalidError();
    else if (typeof p === 'number') this.resolveCircle(p, q.x, q.y);
    else if (typeof p === 'object' && p !== null) this.resolveThrough(p, q);
    else throw new ArgumentInvalidError();
  }

  protected resolveCircle(r: number, h: number, k: number): void {
    this.resolveEllipse(r, r, h, k, 0);
  }

  private resolveThrough(through: PointLike, center: PointLike): void {
    const r = Point.distance(through, center);
    // The negation refuses NaN along with 0. Only the distance of the point is kept: through (3,
    // 4) about (0, 0) gives radius 5, with vertexA at (5, 0).
    if (!(r > 0)) throw new ArgumentCircleRLargerZeroError();
    this.resolveCircle(r, center.x, center.y);
  }

  /**
   * Repeated beside the setter: a setter overridden alone would make reads answer undefined.
   */
  override get a(): number {
    return super.a;
  }
  /**
   * Sets both semi-axes, or the circle would become a longer ellipse: with radius 5, a = 3 makes b
   * 3 too.
   */
  override set a(value: number) {
    this.r = value;
  }

  override get b(): number {
    return super.b;
  }
  override set b(value: number) {
    this.r = value;
  }

  get r(): number {
    return super.a;
  }
  set r(value: number) {
    if (value !== this.__a) this.resolveCircle(value, this.h, this.k);
  }

  get rnum(): number {
    return this.r;
  }
  set rnum(value: number) {
    this.r = value;
  }

  override transform(matrix: MatrixLike): void {
    const center = Matrix2DHelper.transformPoint(matrix, this.__center);
    // By the matrix's own lengths: measured between points, the radius would drift a little with every move.
    const scale = Math.min(Math.hypot(matrix.a, matrix.b), Math.hypot(matrix.c, matrix.d));
    // The shorter length counts, so uneven scaling still gives a circle: factors 2 and 3 turn
    // radius 5 into 10.
    this.resolveCircle(this.__a * scale, center.x, center.y);
  }
}
