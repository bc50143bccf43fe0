import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { OutlineSide } from './OutlineRulers';
import { Ruler } from './Ruler';

/** How often a place is looked for on each side. */
const TRIES = 20;

/** The gap between the design and a side of the measured wall opening. */
export class RulerOutline extends Ruler {
  type: OutlineSide = 'L';

  /** Moves along the side that it measures until its label covers none of the others. */
  avoid(labels: readonly Rectangle[]): void {
    const axis = this.type === 'L' || this.type === 'R' ? 'y' : 'x';
    this.position.set(0, 0);
    const { x, y, width, height } = this.labelBox;
    const step = (axis === 'x' ? width : height) / 2;
    for (let i = 0; i <= 2 * TRIES; i++) {
      const by = Math.ceil(i / 2) * (i % 2 ? step : -step);
      const [left, top] = axis === 'x' ? [x + by, y] : [x, y + by];
      const covers = (other: Rectangle): boolean =>
        other.x < left + width &&
        left < other.x + other.width &&
        other.y < top + height &&
        top < other.y + other.height;
      if (labels.some(covers)) continue;
      this[axis] = by;
      return;
    }
  }
}
