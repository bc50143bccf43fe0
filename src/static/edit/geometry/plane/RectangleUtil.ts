import { NoInstance } from '@edit/framework/core/NoInstance';
import { Point } from './Point';
import type { PointLike } from './Point';
import { Rectangle } from './Rectangle';
import type { RectangleLike } from './Rectangle';

export class RectangleUtil extends NoInstance {
  static validate(rect: { x: number; y: number; width: number; height: number }): boolean {
    return [rect.x, rect.y, rect.width, rect.height].every(Number.isFinite);
  }

  /** Whether they have more than a border in common. */
  static overlap(a: RectangleLike, b: RectangleLike): boolean {
    return a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom;
  }

  static getCenter(rect: RectangleLike): Point {
    return new Point((rect.left + rect.right) / 2, (rect.top + rect.bottom) / 2);
  }

  /** About the pivot, by default the centre. A negative factor gives a negative width or height. */
  static scale(
    rect: RectangleLike,
    sx: number,
    sy: number,
    pivot: PointLike = RectangleUtil.getCenter(rect),
  ): Rectangle {
    return new Rectangle(
      pivot.x + (rect.left - pivot.x) * sx,
      pivot.y + (rect.top - pivot.y) * sy,
      (rect.right - rect.left) * sx,
      (rect.bottom - rect.top) * sy,
    );
  }

  /** The upright box round the rectangle turned about the pivot, by default the centre. */
  static rotate(rect: RectangleLike, angle: number, pivot: PointLike = RectangleUtil.getCenter(rect)): Rectangle {
    const cos = Math.cos(angle);
    const sin = Math.sin(angle);
    const left = rect.left - pivot.x;
    const right = rect.right - pivot.x;
    const top = rect.top - pivot.y;
    const bottom = rect.bottom - pivot.y;
    // The turned x is a sum of a part from x and one from y, each smallest on its own side; likewise the turned y.
    const x = Math.min(left * cos, right * cos) + Math.min(-top * sin, -bottom * sin);
    const y = Math.min(left * sin, right * sin) + Math.min(top * cos, bottom * cos);
    const width = Math.abs((right - left) * cos) + Math.abs((bottom - top) * sin);
    const height = Math.abs((right - left) * sin) + Math.abs((bottom - top) * cos);
    return new Rectangle(pivot.x + x, pivot.y + y, width, height);
  }
}
