import { OrderData } from '@edit/catalog/business/OrderData';
import type { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import type { PlacedLine } from './OrderCallCommand';

/** Asks whether an order still has its lines: somebody may have taken them out, or deleted or cancelled the whole. */
export class LinesFindCommand extends LoadDataCommand {
  gone = false;
  /** The order has gone on: it takes no changes any more. */
  closed = false;
  /** As they are by now; none without an answer. */
  found: readonly OrderGoodsData[] = [];

  /** @param lines of one order; without a `rec_id` the order itself is meant */
  constructor(private readonly lines: readonly PlacedLine[]) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processCall('orders/getone', { id: this.lines[0]?.orderid });
  }

  override processResult({ datas }: Reply): void {
    const order = new OrderData(datas as object);
    const ids = new Set(this.lines.flatMap(({ rec_id }) => (rec_id ? [String(rec_id)] : [])));
    this.found = order.goodsList.filter(({ rec_id }) => ids.has(rec_id));
    this.gone = Number(order.state) === 0 || this.found.length < ids.size;
    this.closed = !order.open;
    this.commandEnd();
  }

  /** There is no such order any more. */
  override processError(): void {
    this.gone = true;
  }

  // Without an answer nobody knows better than the repeat.
  override processFault(): void {}
  override processEmpty(): void {}
  override processParse(): void {}
}
