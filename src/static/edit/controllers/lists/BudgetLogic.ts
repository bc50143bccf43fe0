import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The cut list panel. */
export class BudgetLogic extends DWLogic {
  displayView(visible: boolean): void {
    this.notBuilt('displayView');
  }
}
