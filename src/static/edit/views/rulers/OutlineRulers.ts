import { NoInstance } from '@edit/framework/core/NoInstance';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';

export type OutlineSide = 'L' | 'R' | 'T' | 'B';

/** How far a design is from the sides of the wall opening that was measured for it. */
export class OutlineRulers extends NoInstance {
  /**
   * A side is measured to the same side of the opening while it lies within the opening, and to the opposite one once
   * the design has left the opening on that side.
   */
  static gaps(design: Rectangle, opening: Rectangle): Partial<Record<OutlineSide, Vector2D>> {
    const { x, y } = RectangleUtil.getCenter(design);
    const gaps: Partial<Record<OutlineSide, Vector2D>> = {};
    const level = (side: OutlineSide, from: number, to: number | null): void => {
      if (to !== null) gaps[side] = new Vector2D(from, y, to, y);
    };
    const upright = (side: OutlineSide, from: number, to: number | null): void => {
      if (to !== null) gaps[side] = new Vector2D(x, from, x, to);
    };
    const { left, top, right, bottom } = opening;
    level('L', design.left, first(design.left, left, right));
    level('R', design.right, last(design.right, left, right));
    upright('T', design.top, first(design.top, top, bottom));
    upright('B', design.bottom, last(design.bottom, top, bottom));
    return gaps;
  }
}

function first(at: number, start: number, end: number): number | null {
  if (start < at && at < end) return start;
  return at > end ? end : null;
}

function last(at: number, start: number, end: number): number | null {
  if (start < at && at < end) return end;
  return at < start ? start : null;
}
