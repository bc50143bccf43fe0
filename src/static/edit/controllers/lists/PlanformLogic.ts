import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';

/** The view from above. */
export class PlanformLogic extends DWLogic {
  private readonly drawing = new Refresh(RefreshStage.PLANFORM, () => this.views.planform?.update());

  update(): void {
    this.drawing.ask();
  }

  clear(): void {
    this.views.planform?.clear();
  }
}
