import type { PartData } from '@edit/document/parts/PartData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';

/** The view from above. */
export class PlanformLogic extends DWLogic {
  private readonly drawing = new Refresh(RefreshStage.LATER, () => this.views.planform?.update());

  update(): void {
    this.drawing.ask();
  }

  clear(): void {
    this.views.planform?.clear();
  }

  /** The view from above as a picture. */
  screenshot(ignored: unknown = null, force = false): string | null {
    return this.notBuilt('screenshot', null);
  }

  /** Shows the user's own picture instead. */
  addImage(picture: string): void {
    this.notBuilt('addImage');
  }

  /** Dims all but these. */
  partDisable(parts: readonly PartData[] | null): void {
    this.notBuilt('partDisable');
  }
}
