import type { RulerData } from '@edit/document/graph/RulerData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { Ruler, RULER_INK } from './Ruler';

/** The height at which hardware is mounted. */
export class RulerMetal extends Ruler {
  override direct: -1 | 1 = 1;
  override color = RULER_INK;

  constructor() {
    super();
    this.layerText.backgroundAlpha = 0.9;
  }

  /** The piece of hardware, or the leaf when it is the height in its sashes. */
  get host(): object | null {
    return (this.data as RulerData | null)?.host ?? null;
  }

  get frame(): PartFrameData | null {
    return (this.host as { frame: PartFrameData | null } | null)?.frame ?? null;
  }
}
