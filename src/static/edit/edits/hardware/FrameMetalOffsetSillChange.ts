import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { checkNumbers } from '../parts/checkNumbers';
import { PartPropertyChangeCommand } from '../parts/PartPropertyChangeCommand';

/** Sets how high the hardware of a frame stands above the sill. */
export class FrameMetalOffsetSillChange extends PartPropertyChangeCommand<PartFrameData, 'metalOffsetSill'> {
  /** Those that had the height which the product gives. */
  private defaults: readonly PartMetalFrameData[] = [];

  /** @param height in mm */
  constructor(
    private readonly frame: PartFrameData,
    private readonly height: number,
  ) {
    super(frame, 'metalOffsetSill', height);
  }

  override processExecute(): void {
    const { frame, height } = this;
    checkNumbers(height);
    super.processExecute();
    const metals = PartUtil.retrieveMetalsByPart(frame).filter(({ offsetDisplay }) => offsetDisplay);
    this.defaults = metals.filter(({ offsetDefault }) => offsetDefault);
    for (const metal of metals) metal.offset = height;
    if (metals.length) this.logics.sketch.updateParts(...metals);
    this.logics.ruler.updateMetalRuler(frame);
  }

  /** Hardware that had no height of its own goes back to the one that the plan was opened with. */
  override processUndo(): void {
    super.processUndo();
    for (const metal of this.defaults) metal.resetProperty('offset');
  }
}
