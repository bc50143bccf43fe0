import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The numbers of parts on the canvas. */
export class BaleLogic extends DWLogic {
  update(): void {
    this.views.sketch?.bale.removeChildren();
  }
}
