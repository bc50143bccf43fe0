import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Orders that are split into goods lines. */
export class OrderMainLogic extends DWLogic {
  /** @param seconds until the result closes by itself; -1 for never */
  displayResult(visible: boolean, state = 'none', seconds = -1): void {
    this.notBuilt('displayResult');
  }

  openPlan(id: string): void {
    this.notBuilt('openPlan');
  }
}
