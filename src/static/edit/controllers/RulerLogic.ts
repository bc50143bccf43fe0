import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';

/** Dimension lines and typing into them. */
export class RulerLogic extends DWLogic {
  private readonly rulers = new Refresh(RefreshStage.RULERS, () => this.views.assist?.updateRulers());

  /** Builds all rulers of the plan anew. */
  updateRulers(): void {
    this.rulers.ask();
  }
}
