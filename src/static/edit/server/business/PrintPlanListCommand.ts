import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { START_QUESTIONS } from '../http/START_QUESTIONS';
import { printEntries } from './printEntries';

/** The print templates of plans, for the menu and the toolbar. */
export class PrintPlanListCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(...START_QUESTIONS.printPlans(this.config, this.config.project.planType));
  }

  override processResult(reply: Reply): void {
    const datas = this.payloadOf(reply);
    const { printList, order, menu } = this.config;
    if (datas) printList.fixedList = printEntries(datas);
    order.printable = false;
    if (menu.print) menu.print.children = [...printList.fixedList];
    this.views.menu?.updateState();
    this.views.toolBar?.setData(printList.fixedList);
    this.commandEnd();
  }
}
