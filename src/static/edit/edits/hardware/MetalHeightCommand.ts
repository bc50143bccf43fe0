import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Base of changes to the height of hardware. */
export abstract class MetalHeightCommand extends DWCommand {
  /** @param frame that all of them are in; none for several frames */
  protected show(metals: readonly PartMetalFrameData[], frame: PartFrameData | null = null): void {
    const { ruler, sketch } = this.logics;
    if (metals.length) sketch.updateParts(...metals);
    ruler.updateMetalRuler(frame);
  }
}
