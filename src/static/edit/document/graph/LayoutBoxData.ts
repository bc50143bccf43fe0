/*
 * Keeps seven named points and a matrix beside the declared record fields, and carries them
 * through loading, saving and copying. The record helper handles the declared fields, so each
 * override calls its super method first and then treats the points and matrix by hand. The key
 * lists drive those loops.
 */
import { BaseData } from '@edit/framework/records/BaseData';
import { flag, link, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Matrix, type MatrixLike } from '@edit/geometry/plane/Matrix';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';

/** Corners of a rectangular box, then the apex and the two outer points of a triangular one. */
const POINTS = ['tl', 'tr', 'bl', 'br', 'oc', 'ol', 'or'] as const;
const MATRIX = ['a', 'b', 'c', 'd', 'tx', 'ty'] as const;

/** Box of a frame or corner post seen from above. */
export class LayoutBoxData extends record(BaseData, {
  dir: text('dir'),
  /** A rectangle; else the triangle of a corner that turns. */
  rect: flag('rect', true),
  /** Direction of the box in degrees. */
  rotation: num('rotation', 0),
  partID: text('partID'),
  part: link<PartData>('partID', (id) => PartUtil.retrieveData(id)),
}) {
  /**
   * Types only: real field definitions would run after super() returns and reset whatever was set
   * during it.
   */
  declare tl: Point;
  declare tr: Point;
  declare bl: Point;
  declare br: Point;
  declare oc: Point;
  declare ol: Point;
  declare or: Point;
  declare matrix: Matrix;

  constructor(raw?: object | string | null, rootName = 'base') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    // Fills gaps only, so a point that is already set survives another call.
    for (const key of POINTS) this[key] ??= new Point();
    this.matrix ??= new Matrix();
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    for (const key of POINTS) {
      const stored = this.data[key] as Partial<PointLike> | null | undefined;
      // A missing or non-numeric coordinate becomes 0, while a point absent from the data is
      // skipped here.
      if (stored) this[key] = new Point(Number(stored.x) || 0, Number(stored.y) || 0);
    }
    const matrix = this.data.matrix as Partial<MatrixLike> | null | undefined;
    if (matrix) for (const key of MATRIX) this.matrix[key] = Number(matrix[key]) || 0;
  }

  override toJSONObject(): JsonMap {
    const json = super.toJSONObject();
    // Points are rounded to two decimals, 12.346 to 12.35, but matrix entries are written
    // unrounded.
    for (const key of POINTS) json[key] = { x: MathUtil.float(this[key].x, 2), y: MathUtil.float(this[key].y, 2) };
    json.matrix = Object.fromEntries(MATRIX.map((key) => [key, this.matrix[key]]));
    return json;
  }

  protected override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    // The copy gets its own points, so moving one of its corners leaves this box alone.
    for (const key of POINTS) target[key] = this[key].clone();
    for (const key of MATRIX) target.matrix[key] = this.matrix[key];
    return target;
  }
}
