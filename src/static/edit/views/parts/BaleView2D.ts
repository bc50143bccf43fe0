import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { BaleItem } from '../base/BaleItem';
import { LabelLayer } from '../base/LabelLayer';

/** The numbers of parts, each a `BaleItem`. */
export class BaleView2D extends LabelLayer {
  constructor() {
    super();
    this.mouseEnabled = true;
  }

  /** Leaves out the numbers that would cover something else. @param labels of the rulers */
  thinOut(labels: readonly Rectangle[]): void {
    const taken = [...labels];
    for (const item of this.children as unknown as BaleItem[]) {
      const box = item.outline2D;
      item.renderable = item.fits && !taken.some((other) => RectangleUtil.overlap(box, other));
      if (item.renderable && item.visible) taken.push(box);
    }
  }
}
