import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Journal } from '@edit/framework/records/Journal';

/** Deletes, in one step, the parts whose designs the catalog has dropped. Then the plan is no longer outdated. */
export class EmptySchemeAllDelCommand extends DWCommand {
  /** @param array their deletions, in the order to run */
  constructor(readonly array: readonly DWCommand[]) {
    super();
  }

  override processExecute(): void {
    for (const command of this.array) command.execute();
    const { plan } = this;
    // Stays so after an undo: the next check of the plan finds out.
    if (plan) Journal.aside(() => (plan.schemeOutdated = false));
  }
}
