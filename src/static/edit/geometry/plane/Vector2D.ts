import { ArgumentNumError } from '@edit/framework/errors/errors';
import { Line2D } from './Line2D';
import { Matrix2DHelper } from './Matrix2DHelper';
import type { MatrixLike } from './Matrix';
import { Point } from './Point';
import type { PointLike } from './Point';

/** A directed segment. As a line it is the infinite one through its ends. A length of 0 is allowed. */
export class Vector2D extends Line2D {
  /** The ends themselves, for loops that only read them; `start` and `end` answer copies. */
  declare __start: Point;
  declare __end: Point;
  declare __u: number;
  declare __v: number;
  declare __length: number;

  /** From (0, 0) to (1, 0). */
  constructor();
  constructor(start: PointLike, end: PointLike);
  /** From the origin. */
  constructor(end: PointLike);
  constructor(u: number, v: number);
  constructor(start: PointLike, length: number, angle: number);
  constructor(x1: number, y1: number, x2: number, y2: number);
  constructor(...args: unknown[]) {
    super(...(args as []));
  }

  protected override __initProp(): void {
    super.__initProp();
    if (this.__start) return;
    this.__start = new Point();
    this.__end = new Point(1, 0);
    this.__u = this.__length = 1;
    this.__v = 0;
  }

  override parse(...args: any[]): void {
    this.__initProp();
    const [p, q, r, s] = args;
    if (args.length === 0) this.resolveEnds(0, 0, 1, 0);
    else if (args.length === 1) this.resolveEnds(0, 0, p.x, p.y);
    else if (args.length === 2 && typeof p === 'object') this.resolveEnds(p.x, p.y, q.x, q.y);
    else if (args.length === 2) this.resolveEnds(0, 0, p, q);
    else if (args.length === 3) this.resolveEnds(p.x, p.y, p.x + q * Math.cos(r), p.y + q * Math.sin(r));
    else if (args.length === 4) this.resolveEnds(p, q, r, s);
    else throw new ArgumentNumError(0, 1, 2, 3, 4);
  }

  protected override resolveEnds(x1: number, y1: number, x2: number, y2: number): void {
    this.__start.set(x1, y1);
    this.__end.set(x2, y2);
    this.__u = x2 - x1 + 0; // + 0: a -0 would turn the angle of a level vector round
    this.__v = y2 - y1 + 0;
    this.__length = Math.hypot(this.__u, this.__v);
    super.resolveEnds(x1, y1, x2, y2);
  }

  private resolveFromStart(u: number, v: number): void {
    const { x, y } = this.__start;
    this.resolveEnds(x, y, x + u, y + v);
  }

  get start(): Point {
    return this.__start.clone();
  }
  set start(p: PointLike) {
    if (!this.__start.equals(p)) this.resolveEnds(p.x, p.y, this.__end.x, this.__end.y);
  }

  get end(): Point {
    return this.__end.clone();
  }
  set end(p: PointLike) {
    if (!this.__end.equals(p)) this.resolveEnds(this.__start.x, this.__start.y, p.x, p.y);
  }

  get length(): number {
    return this.__length;
  }
  /** Moves the end; the direction stays. */
  set length(value: number) {
    if (value === this.__length) return;
    // By proportion, not by angle: a level or upright vector stays exactly so.
    if (this.__length > 0)
      this.resolveFromStart((this.__u * value) / this.__length, (this.__v * value) / this.__length);
    else this.resolveFromStart(value, 0);
  }

  /** The segment's, whichever way the line's coefficients are signed. */
  override get angle(): number {
    return Math.atan2(this.__v, this.__u);
  }
  /** Turns the end about the start. */
  override set angle(value: number) {
    if (value !== this.angle) this.resolveFromStart(this.__length * Math.cos(value), this.__length * Math.sin(value));
  }

  get u(): number {
    return this.__u;
  }
  set u(value: number) {
    if (value !== this.__u) this.resolveFromStart(value, this.__v);
  }

  get v(): number {
    return this.__v;
  }
  set v(value: number) {
    if (value !== this.__v) this.resolveFromStart(this.__u, value);
  }

  override transform(matrix: MatrixLike): void {
    const start = Matrix2DHelper.transformPoint(matrix, this.__start);
    const end = Matrix2DHelper.transformPoint(matrix, this.__end);
    this.resolveEnds(start.x, start.y, end.x, end.y);
  }

  override cloneAttributes(target: this): this {
    target.__start.copyFrom(this.__start);
    target.__end.copyFrom(this.__end);
    target.__u = this.__u;
    target.__v = this.__v;
    target.__length = this.__length;
    return super.cloneAttributes(target);
  }

  override toString(): string {
    return `[${this.__start}, ${this.__end}]`;
  }
}
