import type { RulerData } from '@edit/document/rulers/RulerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { checkNumbers } from '../parts/checkNumbers';

/** Moves a ruler nearer to what it measures, or further away. */
export class RulerMoveCommand extends DWCommand {
  /** @param newOffset from what it measures, in mm */
  constructor(
    private readonly ruler: RulerData,
    readonly oldOffset: number,
    private readonly newOffset: number,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, newOffset, ruler } = this;
    checkNumbers(newOffset);
    ruler.offset = newOffset;
    logics.ruler.showRuler(ruler);
  }
}
