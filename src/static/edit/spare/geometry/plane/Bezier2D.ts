/*
 * Stores a curve as points of its own. Input runs through parse, which resets the fields and
 * copies the given points in; transform then changes those same points in place, and
 * cloneAttributes feeds them to the target's parse.
 */
import { IndexOutOfRangeError } from '@edit/framework/errors/errors';
import { Geom2D } from '@edit/geometry/plane/Geom2D';
import type { MatrixLike } from '@edit/geometry/plane/Matrix';
import { Matrix2DHelper } from '@edit/geometry/plane/Matrix2DHelper';
import { Point } from '@edit/geometry/plane/Point';
import type { PointLike } from '@edit/geometry/plane/Point';

/** A Bezier curve: its ends and, between them, the points that pull it aside. */
export class Bezier2D extends Geom2D {
  /**
   * Declared only, so that no field initialiser runs after super() and wipes what was set during
   * it.
   */
  declare private __start: Point;
  declare private __end: Point;
  declare private __ctrls: Point[];

  /** From the origin to the origin. */
  constructor();
  constructor(start: PointLike, end: PointLike, ctrls: readonly PointLike[]);
  constructor(start: PointLike, end: PointLike, ...ctrls: PointLike[]);
  constructor(...args: unknown[]) {
    super(...args);
  }

  protected override __initProp(): void {
    this.__start = new Point();
    this.__end = new Point();
    this.__ctrls = [];
  }

  override parse(...args: any[]): void {
    // Comes first because the setters copy into existing points and would fail without them.
    this.__initProp();
    const [start, end, ...ctrls] = args;
    if (start) this.start = start;
    if (end) this.end = end;
    this.__ctrls = (this.resolveArgs(ctrls) as PointLike[]).map(({ x, y }) => new Point(x, y));
  }

  get start(): Point {
    // A copy, so changing the returned point leaves the curve alone; assign to start to move it.
    return this.__start.clone();
  }
  set start(p: PointLike) {
    this.__start.copyFrom(p);
  }

  get end(): Point {
    return this.__end.clone();
  }
  set end(p: PointLike) {
    this.__end.copyFrom(p);
  }

  get ctrls(): readonly Point[] {
    // The live list, unlike the ends: a change to one of its points bends the curve.
    return this.__ctrls;
  }

  get numCtrls(): number {
    return this.__ctrls.length;
  }

  // Control points are given as a whole, by `parse`; only leaving one out is common to all curves.

  addCtrl(_point: PointLike): void {}

  getCtrl(_index: number): void {}

  modifyCtrl(_point: PointLike, _index: number): void {}

  removeCtrl(index: number): void {
    // Refuses negative indices too; splice would count -1 from the back and drop the last point.
    if (!(index in this.__ctrls)) throw new IndexOutOfRangeError();
    this.__ctrls.splice(index, 1);
  }

  override transform(matrix: MatrixLike): void {
    for (const point of [this.__start, this.__end, ...this.__ctrls])
      point.copyFrom(Matrix2DHelper.transformPoint(matrix, point));
  }

  override cloneAttributes(target: this): this {
    // The target's parse makes new points, so the two curves share none.
    target.parse(this.__start, this.__end, this.__ctrls);
    return target;
  }
}
