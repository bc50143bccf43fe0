import type { OutlineSide } from './OutlineRulers';
import { Ruler } from './Ruler';

/** The gap between the design and a side of the measured wall opening. */
export class RulerOutline extends Ruler {
  type: OutlineSide = 'L';

  constructor() {
    super();
    this.background = false;
  }

  /** The line goes through under the label, which is outlined. */
  protected override drawBacking(): void {}
}
