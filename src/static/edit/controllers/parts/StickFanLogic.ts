import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing mullions inside a sash. */
export class StickFanLogic extends DWLogic {
  /** The view that shows a sash by itself gets the view of one of its areas. */
  addArea(view: object): void {
    this.notBuilt('addArea');
  }

  updateAreas(): void {}

  removeArea(view: object): void {
    this.notBuilt('removeArea');
  }
}
