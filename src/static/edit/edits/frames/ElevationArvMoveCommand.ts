import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkNumbers } from '../parts/checkNumbers';

/** Moves the label of a frame's elevation arc up or down. */
export class ElevationArvMoveCommand extends DWCommand {
  /** @param newTop from the top of the frame to the label, in mm; negative above it */
  constructor(
    readonly frame: PartFrameData,
    readonly newTop: number,
  ) {
    super();
  }

  override processExecute(): void {
    checkNumbers(this.newTop);
    this.frame.arcTextTop = this.newTop;
    this.logics.sketch.updateParts();
  }
}
