/*
 * Keeps a mutable rectangle as two corners and a size, in step so that right is left plus width
 * and bottom is top plus height. Every setter writes one of the three points and recomputes a
 * second from the third, so a coordinate written straight into a point leaves the others stale.
 * Conversions and inflating copy the numbers into a new object, so later edits don't carry over.
 */
import { Point } from './Point';
import { Rectangle } from './Rectangle';
import type { RectangleLike } from './Rectangle';

type Sized = RectangleLike & { width: number; height: number };

/** A rectangle that is grown and shrunk edge by edge: moving one edge leaves the opposite one where it is. */
export class Rect2D implements RectangleLike {
  /** These points hold the whole state, so they can't disagree with the edges. */
  readonly topLeft: Point;
  readonly bottomRight: Point;
  readonly size: Point;

  constructor(x?: number | null, y?: number | null, width?: number | null, height?: number | null) {
    // Null, undefined and NaN become 0, while negative sizes are kept.
    this.topLeft = new Point(x || 0, y || 0);
    this.size = new Point(width || 0, height || 0);
    this.bottomRight = new Point(this.topLeft.x + this.size.x, this.topLeft.y + this.size.y);
  }

  static fromRenderer(rect: Sized): Rect2D {
    return new Rect2D(rect.left, rect.top, rect.width, rect.height);
  }

  static toRenderer(rect: Rect2D): Rectangle {
    return new Rectangle(rect.left, rect.top, rect.width, rect.height);
  }

  /** Larger by dx and dy in all, about the same centre. */
  static inflate(rect: Sized, dx = 0, dy = 0): Rectangle {
    return new Rectangle(rect.left - dx / 2, rect.top - dy / 2, rect.width + dx, rect.height + dy);
  }

  toRenderer(): Rectangle {
    return Rect2D.toRenderer(this);
  }

  get x(): number {
    return this.topLeft.x;
  }
  /**
   * Shifts the whole rectangle: from x 10 and width 30, setting x to 15 moves right to 45, while
   * setting left to 15 keeps right at 40 and cuts width to 25.
   */
  set x(value: number) {
    this.topLeft.x = value;
    this.bottomRight.x = value + this.size.x;
  }

  get y(): number {
    return this.topLeft.y;
  }
  set y(value: number) {
    this.topLeft.y = value;
    this.bottomRight.y = value + this.size.y;
  }

  get left(): number {
    return this.topLeft.x;
  }
  set left(value: number) {
    this.topLeft.x = value;
    // A left edge set beyond the right one gives a negative width; nothing clamps it.
    this.size.x = this.right - value;
  }

  get right(): number {
    return this.bottomRight.x;
  }
  set right(value: number) {
    this.bottomRight.x = value;
    this.size.x = value - this.left;
  }

  get top(): number {
    return this.topLeft.y;
  }
  set top(value: number) {
    this.topLeft.y = value;
    this.size.y = this.bottom - value;
  }

  get bottom(): number {
    return this.bottomRight.y;
  }
  set bottom(value: number) {
    this.bottomRight.y = value;
    this.size.y = value - this.top;
  }

  get width(): number {
    return this.size.x;
  }
  set width(value: number) {
    this.size.x = value;
    this.bottomRight.x = this.left + value;
  }

  get height(): number {
    return this.size.y;
  }
  set height(value: number) {
    this.size.y = value;
    // The top edge stays, so a new height moves only the bottom.
    this.bottomRight.y = this.top + value;
  }
}
