/*
 * Describes an ellipse by its semi-axes, centre and angle, and keeps the centre and one end of
 * each semi-axis as points beside them. Numbers go straight to resolveEllipse, which rewrites all
 * of these together; points pass through resolveVertices first, which measures axes and angle from
 * them. The setters and transform take the same two ways, so a subclass that overrides
 * resolveEllipse follows every such change.
 */
import { ArgumentEllispeUnverticalError, ArgumentNumError } from '@edit/framework/errors/errors';
import { MathUtil } from '../MathUtil';
import { Geom2D } from './Geom2D';
import { Matrix2DHelper } from './Matrix2DHelper';
import type { MatrixLike } from './Matrix';
import { Point } from './Point';
import type { PointLike } from './Point';

/** Cosine below which two axes count as upright to each other: rounding of a double, no tolerance. */
const NOISE = 1e-12;

/** An ellipse turned by an angle about its centre (h, k). Either semi-axis may be the longer one. */
export class Ellipse2D extends Geom2D {
  /** Semi-axis in the direction of the angle. */
  declare __a: number;
  /**
   * Semi-axis a quarter turn further on, towards rising angles.
   */
  declare __b: number;
  declare __h: number;
  declare __k: number;
  declare __angle: number;
  /**
   * The same place as __h and __k; written alone, it would no longer agree with them.
   */
  declare __center: Point;
  declare __vertexA: Point;
  declare __vertexB: Point;

  /** Semi-axes 2 and 1 about the origin. */
  constructor();
  /** Through the ends of both semi-axes, which must be perpendicular. */
  constructor(vertexA: PointLike, vertexB: PointLike, center: PointLike);
  constructor(a: number, b: number, h?: number, k?: number, angle?: number);
  constructor(...args: unknown[]) {
    super(...args);
  }

  protected override __initProp(): void {
    // Runs again with each parse, and the points made the first time stay in use. They must exist
    // before resolveEllipse, which fills them in place.
    if (this.__center) return;
    this.__a = this.__b = this.__h = this.__k = this.__angle = 0;
    this.__center = new Point();
    this.__vertexA = new Point();
    this.__vertexB = new Point();
  }

  override parse(...args: any[]): void {
    this.__initProp();
    const [a, b, h = 0, k = 0, angle = 0] = args;
    if (args.length === 0) this.resolveEllipse(2, 1, 0, 0, 0);
    else if (args.length === 1 || args.length > 5) throw new ArgumentNumError(0, 2, 3, 4, 5);
    else if (args.length === 3 && typeof a === 'object') this.resolveVertices(a, b, h);
    else this.resolveEllipse(a, b, h, k, angle);
  }

  /** Every change ends here. */
  protected resolveEllipse(a: number, b: number, h: number, k: number, angle: number): void {
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    this.__a = a;
    this.__b = b;
    this.__h = h;
    this.__k = k;
    this.__angle = angle;
    this.__center.set(h, k);
    this.__vertexA.set(h + a * cos, k + a * sin);
    // Along (-sin, cos), thus upright to vertexA. Semi-axes 2 and 1 about (10, 0) at PI / 2 put
    // vertexA at (10, 2) and vertexB at (9, 0), but for rounding.
    this.__vertexB.set(h - b * sin, k + b * cos);
  }

  private resolveVertices(vertexA: PointLike, vertexB: PointLike, center: PointLike): void {
    const ax = vertexA.x - center.x;
    const ay = vertexA.y - center.y;
    const bx = vertexB.x - center.x;
    const by = vertexB.y - center.y;
    const a = Math.hypot(ax, ay);
    const b = Math.hypot(bx, by);
    // The dot product is a * b * cosine, so the limit grows with the axes and size plays no part.
    // NaN is refused too, and the throw comes before any field has changed.
    if (!(Math.abs(ax * bx + ay * by) <= NOISE * a * b)) throw new ArgumentEllispeUnverticalError();
    // The side of vertexB is not kept: ends (2, 0) and (0, -1) about the origin store vertexB as
    // (0, 1), on the same ellipse.
    this.resolveEllipse(a, b, center.x, center.y, Math.atan2(ay, ax));
  }

  get a(): number {
    return MathUtil.__legal(this.__a);
  }
  set a(value: number) {
    if (value !== this.__a) this.resolveEllipse(value, this.b, this.h, this.k, this.angle);
  }

  get b(): number {
    return MathUtil.__legal(this.__b);
  }
  set b(value: number) {
    if (value !== this.__b) this.resolveEllipse(this.a, value, this.h, this.k, this.angle);
  }

  get h(): number {
    return MathUtil.__legal(this.__h);
  }
  /**
   * Circles and arcs inherit this; for an arc, its own resolveEllipse moves the ends along.
   */
  set h(value: number) {
    if (value !== this.__h) this.resolveEllipse(this.a, this.b, value, this.k, this.angle);
  }

  get k(): number {
    return MathUtil.__legal(this.__k);
  }
  set k(value: number) {
    if (value !== this.__k) this.resolveEllipse(this.a, this.b, this.h, value, this.angle);
  }

  get angle(): number {
    return MathUtil.__legal(this.__angle);
  }
  set angle(value: number) {
    if (value !== this.__angle) this.resolveEllipse(this.a, this.b, this.h, this.k, value);
  }

  get vertexA(): Point {
    return this.__vertexA.clone();
  }

  get vertexB(): Point {
    return this.__vertexB.clone();
  }

  get center(): Point {
    return this.__center.clone();
  }

  /**
   * The mapped axes must still be perpendicular, else resolveVertices throws: doubling x takes
   * axes (1, 1) and (-1, 1) to (2, 1) and (-2, 1), with dot product -3.
   */
  override transform(matrix: MatrixLike): void {
    this.resolveVertices(
      Matrix2DHelper.transformPoint(matrix, this.__vertexA),
      Matrix2DHelper.transformPoint(matrix, this.__vertexB),
      Matrix2DHelper.transformPoint(matrix, this.__center),
    );
  }

  /**
   * Copies the stored numbers without resolving them again, so nothing is rounded anew and the
   * ends Arc2D has just copied stay. The target needs its points already.
   */
  override cloneAttributes(target: this): this {
    target.__a = this.__a;
    target.__b = this.__b;
    target.__h = this.__h;
    target.__k = this.__k;
    target.__angle = this.__angle;
    target.__center.copyFrom(this.__center);
    target.__vertexA.copyFrom(this.__vertexA);
    target.__vertexB.copyFrom(this.__vertexB);
    return target;
  }
}
