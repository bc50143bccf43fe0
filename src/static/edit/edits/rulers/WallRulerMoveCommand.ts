import type { WallRulerData } from '@edit/document/rulers/WallRulerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkNumbers } from '../parts/checkNumbers';

/** Moves a dimension line of a wall. */
export class WallRulerMoveCommand extends DWCommand {
  /** @param newOffset across what it measures, in mm */
  constructor(
    private readonly ruler: WallRulerData,
    readonly oldOffset: number,
    private readonly newOffset: number,
  ) {
    super();
  }

  override processExecute(): void {
    checkNumbers(this.newOffset);
    this.ruler.offset = this.newOffset;
    this.logics.sketch.updateWalls();
  }
}
