import { ArgumentInvalidError, ArgumentNumError } from '@edit/framework/errors/errors';
import { MathUtil } from '../MathUtil';
import { Geom2D } from './Geom2D';
import type { MatrixLike } from './Matrix';
import type { PointLike } from './Point';

/** A line without ends, kept as the factors of A x + B y + C = 0, so that upright ones are no special case. */
export class Line2D extends Geom2D {
  declare __A: number;
  declare __B: number;
  declare __C: number;
  declare __above0B: boolean;

  /** The line y = 0. */
  constructor();
  /** Through p and q, or through p with a slope. */
  constructor(p: PointLike, to: PointLike | number);
  /** y = k x + b; for an infinite k the line x = b. */
  constructor(k: number, b: number);
  constructor(A: number, B: number, C: number);
  constructor(x1: number, y1: number, x2: number, y2: number);
  constructor(...args: unknown[]) {
    super(...args);
  }

  protected override __initProp(): void {
    if (this.__A !== undefined) return;
    this.__A = 0;
    this.__B = 1;
    this.__C = 0;
    this.__above0B = false;
  }

  override parse(...args: any[]): void {
    this.__initProp();
    const [p, q, r, s] = args;
    if (args.length === 0) this.resolveLine(0, 1, 0);
    else if (args.length === 3) this.resolveLine(p, q, r);
    else if (args.length === 4) this.resolveEnds(p, q, r, s);
    else if (args.length !== 2) throw new ArgumentNumError(0, 2, 3, 4);
    else if (typeof p !== 'object') this.resolveSlope(p, q);
    else if (typeof q === 'object') this.resolveEnds(p.x, p.y, q.x, q.y);
    else if (Number.isFinite(q)) this.resolveLine(q, -1, p.y - q * p.x);
    else this.resolveLine(1, 0, -p.x);
  }

  protected resolveLine(A: number, B: number, C: number): void {
    if (A === 0 && B === 0 && C !== 0) throw new ArgumentInvalidError();
    const sign = this.__above0B && B < 0 ? -1 : 1;
    // + 0 turns -0 into 0, which would otherwise change the slope of an upright line from one infinity to the other.
    this.__A = sign * A + 0;
    this.__B = sign * B + 0;
    this.__C = sign * C + 0;
  }

  protected resolveEnds(x1: number, y1: number, x2: number, y2: number): void {
    this.resolveLine(y1 - y2, x2 - x1, x1 * y2 - x2 * y1);
  }

  private resolveSlope(k: number, b: number): void {
    if (Number.isFinite(k)) this.resolveLine(k, -1, b);
    else this.resolveLine(-1, 0, b);
  }

  get A(): number {
    return this.__A;
  }
  set A(value: number) {
    if (value !== this.__A) this.resolveLine(value, this.__B, this.__C);
  }

  get B(): number {
    return this.__B;
  }
  set B(value: number) {
    if (value !== this.__B) this.resolveLine(this.__A, value, this.__C);
  }

  get C(): number {
    return this.__C;
  }
  set C(value: number) {
    if (value !== this.__C) this.resolveLine(this.__A, this.__B, value);
  }

  /** Slope; infinite for an upright line. */
  get k(): number {
    return -this.__A / this.__B + 0;
  }
  set k(value: number) {
    if (value !== this.k) this.resolveSlope(value, this.b);
  }

  /** Where the line meets the y axis. */
  get b(): number {
    return MathUtil.__legal(-this.__C / this.__B) + 0;
  }
  set b(value: number) {
    if (value !== this.b) this.resolveSlope(this.k, value);
  }

  get angle(): number {
    return MathUtil.__legal(Math.atan(this.k));
  }

  /** Whether the coefficients are kept with B >= 0. */
  get above0B(): boolean {
    return this.__above0B;
  }
  set above0B(value: boolean) {
    if (value === this.__above0B) return;
    this.__above0B = value;
    this.resolveLine(this.__A, this.__B, this.__C);
  }

  override transform({ a, b, c, d, tx, ty }: MatrixLike): void {
    const A = d * this.__A - b * this.__B;
    const B = a * this.__B - c * this.__A;
    this.resolveLine(A, B, (a * d - b * c) * this.__C - tx * A - ty * B);
  }

  override cloneAttributes(target: this): this {
    target.__A = this.__A;
    target.__B = this.__B;
    target.__C = this.__C;
    target.__above0B = this.__above0B;
    return target;
  }

  override toString(): string {
    return `[${this.__A},${this.__B},${this.__C}]`;
  }
}
