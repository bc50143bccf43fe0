/*
 * Hands state updates to the toolbar's view, if there is one.
 */
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The toolbar's actions. */
export class ToolBarLogic extends DWLogic {
  updateState(): void {
    this.views.toolBar?.updateState();
  }
}
