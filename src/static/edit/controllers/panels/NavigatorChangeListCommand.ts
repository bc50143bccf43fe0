import { DWCommand } from '@edit/framework/commands/DWCommand';
import { NavigatorListType } from '@edit/framework/session/NavigatorListType';

/** Gives the navigator the list of a tab, once the loads before it are through. */
export class NavigatorChangeListCommand extends DWCommand {
  /** @param code a NavigatorListType; frames and others keep the present list */
  constructor(private readonly code: string | null = null) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { bom, modeling, navigator, product } = this.config;
    const { ACTIVE, CORNER, LIBRARY } = NavigatorListType;
    if (product.data) {
      if (this.code === ACTIVE) navigator.resources = product.data.actives;
      if (this.code === LIBRARY) navigator.resources = modeling.list;
      if (this.code === CORNER) navigator.resources = bom.data?.cornerUsing ?? [];
    }
    this.logics.design.displayLoading(false);
  }
}
