import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Ruler } from './Ruler';
import type { RulerShape } from './RulerShape';

/** What a ruler of a hole measures: the way to it, or its size. */
export type HoleMeasure = 'hole_top' | 'hole_left' | 'hole_radiu' | 'hole_width' | 'hole_height';

/** A distance or size of a hole in a glass. It takes no presses: they are for the hole. */
export class RulerHole extends Ruler {
  override offset = -50;

  /** @param hideEnd leaves out the line at the end: there is the rim of the hole */
  constructor(
    hole: PartGlassHoleData | null,
    readonly direction: HoleMeasure,
    private readonly hideEnd = false,
  ) {
    super();
    this.data = hole;
    this.mouseEnabled = false;
    this.buttonMode = false;
    this.background = false;
  }

  /** Upright sizes are read from the foot up, as those beside the frame are: else 660 could be taken for 099. */
  protected override drawText(text: string, middle: PointLike): void {
    super.drawText(text, middle);
    if (this.layerText.angle === 90) this.layerText.angle = 270;
  }

  protected override drawGraph({ feet, ends, tips }: RulerShape): void {
    this.trace(feet[0], tips[0]);
    if (!this.hideEnd) this.trace(feet[1], tips[1]);
    this.trace(...ends);
  }
}
