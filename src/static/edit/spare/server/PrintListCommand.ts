import { RunMode } from '@edit/framework/session/RunMode';
import { printEntries } from '@edit/server/business/printEntries';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';

/** The platform's further print templates. */
export class PrintListCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { runMode, cvnHost } = this.config;
    if (runMode === RunMode.ERP) return this.commandEnd();
    this.processLoad(`${cvnHost}mapi/index.php`, { tag: 'store', app: 'printinfo', fnn: 'getlist' });
  }

  override processResult(reply: Reply): void {
    const datas = this.payloadOf(reply);
    const { printList, order, menu } = this.config;
    if (datas) {
      if (menu.print) menu.print.children = [];
      printList.storeList = printEntries(datas);
      order.printable = false;
    }
    this.commandEnd();
  }

  /** Offers the further templates beside the fixed ones, or the fixed ones alone. */
  changePrintList(on: boolean): void {
    const { printList, project, menu } = this.config;
    const { print } = menu;
    if (!print) return;
    print.enabled = on || project.printable;
    const known = new Set(printList.fixedList.map(({ label }) => label));
    print.children = on
      ? [...(print.children ?? []), ...printList.storeList.filter(({ label }) => !known.has(label))]
      : [...printList.fixedList];
  }
}
