import { ArgumentArcError, ArgumentArcRadiusUnequalError, ArgumentNumError } from '@edit/framework/errors/errors';
import { MathConsts } from '../MathConsts';
import { MathUtil } from '../MathUtil';
import { Circle2D } from './Circle2D';
import { Matrix2DHelper } from './Matrix2DHelper';
import type { MatrixLike } from './Matrix';
import { Point } from './Point';
import type { PointLike } from './Point';

const { PI, PI2 } = MathConsts;
/** Radii may differ by this share: a drawn arc's end moves onto the circle. */
const UNEQUAL = 0.1;
/** Rounding of a double at the scale of a plan, in mm and in radians. */
const NOISE = 1e-9;

/**
 * Part of a circle. A clockwise arc runs through falling angles, which the canvas, with its y downward, shows running
 * counter-clockwise. No arc spans a full turn: a circle is two arcs.
 */
export class Arc2D extends Circle2D {
  /** In [0, 2 PI). */
  declare __radianStart: number;
  /** Less than one turn from the start angle, below it for a clockwise arc, else above. */
  declare __radianEnd: number;
  declare __clockwise: boolean;
  /** The ends themselves, for loops that only read them; `start` and `end` answer copies. */
  declare __start: Point;
  declare __end: Point;

  /** Radius 1 about the origin, from 0 to PI, clockwise. */
  constructor();
  /** Radius r about (h, k). */
  constructor(r: number, h?: number, k?: number, radianStart?: number, radianEnd?: number, clockwise?: boolean);
  constructor(start: PointLike, end: PointLike, center: PointLike, clockwise?: boolean);
  constructor(...args: unknown[]) {
    super(...(args as []));
  }

  protected override __initProp(): void {
    super.__initProp();
    if (this.__start) return;
    this.__radianStart = 0;
    this.__radianEnd = PI2;
    this.__clockwise = true;
    this.__start = new Point();
    this.__end = new Point();
  }

  override parse(...args: any[]): void {
    this.__initProp();
    if (args.length > 6) throw new ArgumentNumError(0, 1, 2, 3, 4, 5, 6);
    const [r = 1, h = 0, k = 0, radianStart = 0, radianEnd = PI, clockwise = true] = args;
    if (args.length < 3 || args.length > 4 || args.every(isNumber)) {
      this.resolveArc(r, h, k, radianStart, radianEnd, clockwise);
    } else if (isPoint(r) && isPoint(h) && isPoint(k) && (args.length === 3 || typeof args[3] === 'boolean')) {
      this.resolvePoints(r, h, k, args[3] ?? true);
    } else throw new ArgumentArcError();
  }

  protected resolveArc(r: number, h: number, k: number, from: number, to: number, clockwise: boolean): void {
    this.__clockwise = clockwise;
    this.__radianStart = MathUtil.moduloAngle(from, true);
    const sweep = MathUtil.moduloAngle(clockwise ? from - to : to - from, true);
    // Nearly a full turn can only be a length of 0 with its ends rounded apart.
    this.__radianEnd = this.__radianStart + (sweep > PI2 - NOISE ? 0 : clockwise ? -sweep : sweep);
    this.resolveCircle(r, h, k);
  }

  private resolvePoints(start: PointLike, end: PointLike, center: PointLike, clockwise: boolean): void {
    const r = Point.distance(center, start);
    const n = Point.distance(center, end);
    if ((r > 0 || n > 0) && !(Math.abs(r - n) / r < UNEQUAL)) throw new ArgumentArcRadiusUnequalError();
    const { x, y } = center;
    this.resolveArc(r, x, y, Math.atan2(start.y - y, start.x - x), Math.atan2(end.y - y, end.x - x), clockwise);
    // The given ends, where they lie on the circle, so that neighbours in an outline still meet exactly.
    this.__start.copyFrom(start);
    if (Math.abs(r - n) < NOISE) this.__end.copyFrom(end);
  }

  /** Moves the ends along with the circle, at their angles. */
  protected override resolveEllipse(a: number, b: number, h: number, k: number, angle: number): void {
    super.resolveEllipse(a, b, h, k, angle);
    this.__start.set(h + a * Math.cos(this.__radianStart), k + a * Math.sin(this.__radianStart));
    this.__end.set(h + a * Math.cos(this.__radianEnd), k + a * Math.sin(this.__radianEnd));
  }

  get radianStart(): number {
    return this.__radianStart;
  }
  set radianStart(value: number) {
    if (value === this.__radianStart) return;
    this.resolveArc(this.__a, this.__h, this.__k, value, this.__radianEnd, this.__clockwise);
  }

  get radianEnd(): number {
    return this.__radianEnd;
  }
  set radianEnd(value: number) {
    if (value === this.__radianEnd) return;
    this.resolveArc(this.__a, this.__h, this.__k, this.__radianStart, value, this.__clockwise);
  }

  get clockwise(): boolean {
    return this.__clockwise;
  }
  /** Sets the flag alone: angles and ends stay as they are. */
  set clockwise(value: boolean) {
    this.__clockwise = value;
  }

  get start(): Point {
    return this.__start.clone();
  }

  get end(): Point {
    return this.__end.clone();
  }

  /** Keeps the flag, also when the matrix mirrors: code that mirrors a plan turns the flags itself. */
  override transform(matrix: MatrixLike): void {
    this.resolvePoints(
      Matrix2DHelper.transformPoint(matrix, this.__start),
      Matrix2DHelper.transformPoint(matrix, this.__end),
      Matrix2DHelper.transformPoint(matrix, this.__center),
      this.__clockwise,
    );
  }

  override cloneAttributes(target: this): this {
    target.__clockwise = this.__clockwise;
    target.__radianStart = this.__radianStart;
    target.__radianEnd = this.__radianEnd;
    target.__start.copyFrom(this.__start);
    target.__end.copyFrom(this.__end);
    return super.cloneAttributes(target);
  }
}

const isPoint = (value: unknown): boolean => typeof value === 'object' && value !== null;
const isNumber = (value: unknown): boolean => typeof value === 'number';
