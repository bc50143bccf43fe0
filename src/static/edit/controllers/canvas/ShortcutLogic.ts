import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { ShortcutMenu } from '@edit/framework/registries/Panels';

/** The context menu. */
export class ShortcutLogic extends DWLogic {
  /** Hands the panel what can be done with a record; none when that is nothing. While it is missing, no menu opens. */
  getMenu?(data: object, target: object | null): ShortcutMenu | null;

  /** @param target the piece of it that was hit */
  displayMenu(show: boolean, data: object | null = null, target: object | null = null): void {
    const menu = show && data ? this.getMenu?.(data, target) : null;
    this.views.shortcut?.setVisible(Boolean(menu));
  }
}
