/*
 * Fetches the print templates from one of two servers and puts them into the menu and the toolbar.
 * An answer without a payload keeps the earlier list, but the views are still refreshed and the
 * command still ends.
 */
import { RunMode } from '@edit/framework/session/RunMode';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { printEntries } from './printEntries';

/** The print templates of plans, for the menu and the toolbar. */
export class PrintPlanListCommand extends LoadDataCommand {
  constructor() {
    super(false);
  }

  override processExecute(): void {
    const { runMode, project, erpHost, cvnHost } = this.config;
    // Both have to be ERP: an ERP session with a plan of another type asks the store's own
    // interface instead.
    if (runMode === RunMode.ERP && project.planType === RunMode.ERP)
      this.processLoad(`${erpHost}api/printinfo/getlist`, { tag: 'Erpdesign' }, 'post', 18, false, true);
    else {
      const vars = { tag: 'Store', app: 'printinfo', fnn: 'getlist' };
      this.processLoad(`${cvnHost}mapi/index.php`, vars, 'post', 18, true);
    }
  }

  override processResult(reply: Reply): void {
    const datas = this.payloadOf(reply);
    const { printList, order, menu } = this.config;
    if (datas) printList.fixedList = printEntries(datas);
    order.printable = false;
    // The menu gets a copy, so that changes to its children don't reach `fixedList`.
    if (menu.print) menu.print.children = [...printList.fixedList];
    this.views.menu?.updateState();
    this.views.toolBar?.setData(printList.fixedList);
    this.commandEnd();
  }
}
