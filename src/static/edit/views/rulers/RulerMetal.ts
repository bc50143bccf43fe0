import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { Ruler, RULER_INK } from './Ruler';
import type { RulerShape } from './RulerShape';

/** The height at which hardware is mounted. */
export class RulerMetal extends Ruler {
  override direct: -1 | 1 = 1;
  override color = RULER_INK;

  constructor() {
    super();
    this.layerText.backgroundAlpha = 0.9;
  }

  /** It stands on the frame or sash, whose line needs no other over it. */
  protected override drawGraph({ feet, ends, tips }: RulerShape): void {
    const lower = ends[0].y > ends[1].y ? 0 : 1;
    const upper = 1 - lower;
    this.trace(feet[upper]!, tips[upper]!);
    this.trace(...ends);
  }

  /** The piece of hardware, or the leaf when it is the height in its sashes. */
  get host(): object | null {
    return (this.data as RulerData | null)?.host ?? null;
  }

  get frame(): PartFrameData | null {
    return (this.host as { frame: PartFrameData | null } | null)?.frame ?? null;
  }
}
