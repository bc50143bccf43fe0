import { OrderType } from '@edit/catalog/business/OrderType';
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '../http/LoadDataCommand';
import type { Reply } from '../http/Reply';
import { START_QUESTIONS } from '../http/START_QUESTIONS';

/** The kinds of orders that the store accepts. */
export class OrderTypeListLoadDataCommand extends LoadDataCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    if (!this.config.store.data) return this.commandEnd();
    this.processLoad(...START_QUESTIONS.orderTypes(this.config));
  }

  override processResult(reply: Reply): void {
    const labels = parseMap(this.payloadOf(reply));
    if (labels) {
      const ids = Object.keys(labels).sort(); // as texts: "100" goes before "21"
      this.config.order.orderTypes = ids.map((id) => new OrderType({ id, label: labels[id] }));
    }
    this.commandEnd();
  }
}
