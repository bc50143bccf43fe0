import { DWCommand } from '@edit/framework/commands/DWCommand';
import { LibraryFlow } from './library/LibraryFlow';

/** Starts the way to a new plan: at once for the chosen product, or through the window library. */
export class ProjectNewCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { config, logics } = this;
    if (!config.specalNew) return logics.modeling.displayView(true, LibraryFlow.NEW, true);
    config.specalNew = false;
    logics.project.newPlanInternal();
  }
}
