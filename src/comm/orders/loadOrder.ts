import { loadRecord } from '../requests/loadRecord';
import { askOrders } from './askOrders';
import type { OrderGoodsLine, OrderRecord } from './records';

export const loadOrder = (id: string): Promise<OrderRecord | null> =>
  loadRecord(askOrders<OrderRecord>('getone', { id }));

/** Loads a line again. One that its order has lost is returned as known: the server says what can still be done. */
export async function loadLine(line: OrderGoodsLine): Promise<OrderGoodsLine | null> {
  const order = await loadOrder(line.order_id);
  return order && (order.extend_order_goods?.find(({ rec_id }) => rec_id === line.rec_id) ?? line);
}
