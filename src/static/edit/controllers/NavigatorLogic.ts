import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The catalog beside the canvas, from which parts are added. */
export class NavigatorLogic extends DWLogic {
  /** After something was added: nothing is highlighted any more. */
  clearSelected(): void {
    this.views.navigator?.cleanSelected();
  }
}
