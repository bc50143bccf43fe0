import type { PlanformRulerData } from '@edit/document/rulers/PlanformRulerData';
import { DWCommand } from '@edit/framework/commands/DWCommand';

/** Moves a ruler of the view from above away from what it measures, in mm. */
export class PlanformRulerOffsetCommand extends DWCommand {
  constructor(
    private readonly ruler: PlanformRulerData,
    private readonly offset: number,
  ) {
    super();
  }

  override processExecute(): void {
    this.ruler.offset = this.offset;
    this.logics.planform.update();
  }
}
