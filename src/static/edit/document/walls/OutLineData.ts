/*
 * Turns the raw sections of a measured opening into a shape, its points and its bounds. `parse`
 * lets the base class read the record first, then builds the shape from `outLine` and hands it to
 * `take`, which subclasses can override.
 */
import { num, record, text } from '@edit/framework/records/record';
import type { Point } from '@edit/geometry/plane/Point';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { SerialData } from '../graph/SerialData';
import { type RawSection, readOutline } from './readOutline';

/** A measured wall opening. The bounds are those of its corners. */
export class OutLineData extends record(SerialData, {
  oid: text('oid'),
  /** 0 for the main opening. */
  index: num('index', 0),
  // Kept for the site's own program.
  leftDegreen: num('leftDegreen', 0),
  rightDegreen: num('rightDegreen', 0),
  left: num('left'),
  top: num('top'),
  right: num('right'),
  bottom: num('bottom'),
}) {
  declare shape: Shape2D | null;
  declare shapePoints: Point[] | null;
  declare view: object | null;

  protected override __initProp(): void {
    super.__initProp();
    this.view ??= null;
    this.shape = this.shapePoints = null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const sections = this.data.outLine as readonly RawSection[] | undefined;
    const shape = sections ? readOutline(sections) : null;
    // Without sections, or with sides that don't close, `take` is skipped and the bounds stay as
    // the base class read them.
    if (shape) this.take(shape);
  }

  protected take(shape: Shape2D): void {
    this.shape = shape;
    this.shapePoints = Shape2DUtil.points(shape);
    // Corners at x 0 and 3000, y 0 and 2100 give a width of 3000 and a height of 2100.
    const [xs, ys] = [shape.vertices.map(({ x }) => x), shape.vertices.map(({ y }) => y)];
    this.left = Math.min(...xs);
    this.top = Math.min(...ys);
    this.right = Math.max(...xs);
    this.bottom = Math.max(...ys);
  }

  get width(): number {
    return this.right - this.left;
  }

  get height(): number {
    return this.bottom - this.top;
  }
}
