import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { OutlineSide } from './OutlineRulers';
import { Ruler } from './Ruler';

/** How often a place is looked for on each side. */
const TRIES = 20;
/** Between its label and others, as measured on the label. */
const GAP = 20;

/** The gap between the design and a side of the measured wall opening. */
export class RulerOutline extends Ruler {
  type: OutlineSide = 'L';

  /** Moves along the side that it measures until its label stands clear of the others. */
  avoid(labels: readonly Rectangle[]): void {
    const axis = this.type === 'L' || this.type === 'R' ? 'y' : 'x';
    this.position.set(0, 0);
    const { x, y, width, height } = this.labelBox;
    const gap = GAP * this.inverseScale;
    const step = (axis === 'x' ? width : height) / 2;
    for (let i = 0; i <= 2 * TRIES; i++) {
      const by = Math.ceil(i / 2) * (i % 2 ? step : -step);
      const room = new Rectangle(x - gap, y - gap, width + 2 * gap, height + 2 * gap);
      room[axis] += by;
      if (labels.some((other) => RectangleUtil.overlap(room, other))) continue;
      this[axis] = by;
      return;
    }
  }
}
