import { BoxIndex } from '@edit/geometry/plane/BoxIndex';
import { LabelLayer } from '../sketch/LabelLayer';
import type { BaleItem } from './BaleItem';

/** The numbers of parts, each a `BaleItem`. */
export class BaleView2D extends LabelLayer {
  constructor() {
    super();
    this.mouseEnabled = true;
  }

  /** Leaves out the numbers that would cover something else. @param labels that come first */
  thinOut(...labels: readonly BoxIndex[]): void {
    const numbers = new BoxIndex();
    for (const item of this.children as unknown as BaleItem[]) {
      const box = item.outline2D;
      const shown = item.fits && !labels.some((each) => each.find(box)) && !numbers.find(box);
      if (shown !== item.renderable) item.renderable = shown;
      if (shown && item.visible) numbers.add(box);
    }
  }
}
