import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The hanging feet under the main frame. */
export class HangingFeetLogic extends DWLogic {
  /** The label is drawn once the canvas has a view for it. */
  update(): void {
    this.views.sketch?.hangingFeet.removeChildren();
  }
}
