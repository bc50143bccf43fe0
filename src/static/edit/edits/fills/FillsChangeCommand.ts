import { DWCommand } from '@edit/framework/commands/DWCommand';
import { OfferedChangeCommand } from '../parts/OfferedChangeCommand';

/** What was chosen for the panes and the processing of a glass, in one step. */
export abstract class FillsChangeCommand extends DWCommand {
  /** One for each choice. */
  protected abstract readonly commands: readonly DWCommand[];

  override processExecute(): void {
    for (const command of this.commands) command.execute();
    this.logics.rail.updateProperty();
  }

  override processRedo(): void {
    super.processRedo();
    for (const command of this.commands) if (command instanceof OfferedChangeCommand) command.showTips();
  }
}
