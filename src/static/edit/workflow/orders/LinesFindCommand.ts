import { OrderData } from '@edit/catalog/business/OrderData';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';

/** Asks whether an order still has a line: somebody may have taken it out, or deleted or cancelled the whole. */
export class LinesFindCommand extends LoadDataCommand {
  gone = false;
  /** The order has gone on: it takes no changes any more. */
  closed = false;

  /** @param line without one the order itself is meant */
  constructor(
    private readonly order: string,
    private readonly line: string,
  ) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processCall('orders/getone', { id: this.order });
  }

  override processResult({ datas }: Reply): void {
    const order = new OrderData(datas as object);
    const isThere = !this.line || order.goodsList.some(({ rec_id }) => rec_id === this.line);
    this.gone = Number(order.state) === 0 || !isThere;
    this.closed = !order.open;
    this.commandEnd();
  }

  /** There is no such order any more. */
  override processError(): void {
    this.gone = true;
  }

  // Without an answer neither `closed` nor `gone` is set.
  override processFault(): void {}
  override processEmpty(): void {}
  override processParse(): void {}
}
