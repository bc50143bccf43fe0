import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { MetalHeightCommand } from './MetalHeightCommand';

/** Lets hardware stand as high again as the product wants it. */
export class MetalOffsetResetCommand extends MetalHeightCommand {
  constructor(private readonly metals: readonly PartMetalFrameData[]) {
    super();
  }

  override processExecute(): void {
    for (const metal of this.metals) metal.deleteOffset();
    this.show(this.metals);
  }
}
