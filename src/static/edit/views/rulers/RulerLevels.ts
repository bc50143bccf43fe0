import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';

/** What a ruler measures along: "x" for widths, "y" for heights. */
export type Axis = 'x' | 'y';

export const across = (axis: Axis): Axis => (axis === 'x' ? 'y' : 'x');

/** Alike for all that measure the same stretch of an axis, to the millimetre. */
export const extentOf = (axis: Axis, from = NaN, to = NaN): string =>
  [axis, ...[Math.round(from), Math.round(to)].sort((a, b) => a - b)].join();

/** Takes up the stretch between two points on one level of rulers. */
export interface Stretch {
  readonly p1: PointLike;
  readonly p2: PointLike;
  /** Where it lies across the axis, in mm: it decides the side of the frame and the order. */
  readonly place: number;
  level: number;
}

/** Levels of rulers on both sides of a frame, counted away from it; each in the order of the starts. */
export interface Sides<T> {
  /** Above the frame, or left of it. */
  near: T[][];
  /** Below it, or right of it. */
  far: T[][];
}

/** Digits that tell whether two stretches only touch: coordinates are kept to three. */
const TOUCH = 2;

/** Stacks rulers so that those of one level never overlap. */
export class RulerLevels extends NoInstance {
  /**
   * Rulers stay off the side at which something stands beside a frame: 1 keeps them far, 2 near, 0 on both.
   * @param taken letters of such sides
   */
  static getRigupType(taken: string, axis: Axis): 0 | 1 | 2 {
    const [near, far] = (axis === 'x' ? ['t', 'b'] : ['l', 'r']).map((side) => taken.includes(side));
    if (near === far) return 0;
    return near ? 1 : 2;
  }

  /** Those that lie deeper inside the frame come nearer to it, so that extension lines don't cross. */
  static arrange<T extends Stretch>(items: readonly T[], axis: Axis, isFar: (item: T) => boolean): Sides<T> {
    const sides: Sides<T> = { near: [], far: [] };
    const outward = [...items].sort((a, b) => a.place - b.place);
    for (const item of outward.filter(isFar)) RulerLevels.setRulerLevel(item, axis, sides.far);
    const inward = [...items].sort((a, b) => b.place - a.place);
    for (const item of inward.filter((item) => !isFar(item))) RulerLevels.setRulerLevel(item, axis, sides.near);
    return sides;
  }

  /** Finds the first level with room for the item. */
  static setRulerLevel<T extends Stretch>(item: T, axis: Axis, levels: T[][]): void {
    const [start, end] = [item.p1[axis], item.p2[axis]];
    const apart = (other: T): boolean => reaches(other.p2[axis], start) || reaches(end, other.p1[axis]);
    let free = levels.findIndex((level) => level.every(apart));
    if (free < 0) free = levels.push([]) - 1;
    const level = levels[free]!;
    const next = level.findIndex((other) => other.p1[axis] > start);
    item.level = free;
    level.splice(next < 0 ? level.length : next, 0, item);
  }
}

/** Whether something ends before, or just where, another starts. */
function reaches(end: number, start: number): boolean {
  return end <= start || MathUtil.equal(end, start, TOUCH);
}
