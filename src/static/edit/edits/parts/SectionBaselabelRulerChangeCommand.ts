import { DWCommand } from '@edit/framework/commands/DWCommand';
import { type LabelledBar, SectionBaselabelChangeCommand } from './SectionBaselabelChangeCommand';

/** Chooses which line of their profiles lies on the edges of all mullions at the end of a ruler. */
export class SectionBaselabelRulerChangeCommand extends DWCommand {
  constructor(
    private readonly bars: readonly LabelledBar[],
    readonly baselabelNew: string,
  ) {
    super();
  }

  override processExecute(): void {
    for (const bar of this.bars) new SectionBaselabelChangeCommand(bar, this.baselabelNew, true).execute();
    this.logics.project.updateDesign();
  }
}
