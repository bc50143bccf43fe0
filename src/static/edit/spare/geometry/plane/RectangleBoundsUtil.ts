/*
 * Moves a rectangle in place, hands out two of its corners as new points and tests points against
 * its sides, where top is the smaller y.
 */
import { Point } from '@edit/geometry/plane/Point';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';

export class RectangleBoundsUtil {
  /** Moves the rectangle itself. */
  static offset(rect: RectangleLike, dx: number, dy: number): void {
    rect.x += dx;
    rect.y += dy;
  }

  static topLeft(rect: RectangleLike): Point {
    return new Point(rect.left, rect.top);
  }

  static bottomRight(rect: RectangleLike): Point {
    return new Point(rect.right, rect.bottom);
  }

  /** Strictly inside: the border is out. */
  static containsPoint(rect: RectangleLike, p: PointLike): boolean {
    // With left 0 and right 10 an x of 10 fails, and a rectangle without width holds no point.
    return rect.left < p.x && p.x < rect.right && rect.top < p.y && p.y < rect.bottom;
  }
}
