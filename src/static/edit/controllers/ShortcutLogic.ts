/*
 * Switches the menu's visibility; without a view the call does nothing.
 */
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The context menu. */
export class ShortcutLogic extends DWLogic {
  displayMenu(show: boolean): void {
    this.views.shortcut?.setVisible(show);
  }
}
