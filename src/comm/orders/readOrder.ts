import { isSuccess, type ReplyEnvelope } from '../requests/plusHttp';
import type { FactoryOrder } from './records';

/** Some servers write an empty text in the place of an empty list. */
const listOf = <T>(value: readonly T[] | undefined): readonly T[] | undefined =>
  Array.isArray(value) ? value : undefined;

/** An order as the screens count on it, whatever its server's habits are. */
export function readOrder(order: FactoryOrder): FactoryOrder {
  const common = order.extend_order_common || undefined;
  return {
    ...order,
    order_state: String(order.order_state ?? ''),
    extend_order_goods: listOf(order.extend_order_goods),
    extend_userplan: listOf(order.extend_userplan),
    extend_order_common: common && { ...common, house_imgarr: listOf(common.house_imgarr) },
  };
}

/** A reply with one order, or with a page of them. */
export function readOrders<R extends { readonly data: ReplyEnvelope } | null>(reply: R): R {
  const datas = reply && isSuccess(reply.data) ? (reply.data.datas as { list?: FactoryOrder[] } | FactoryOrder) : null;
  if (!datas || typeof datas !== 'object') return reply;
  const read = 'order_id' in datas ? readOrder(datas) : { ...datas, list: listOf(datas.list)?.map(readOrder) };
  return { ...reply, data: { ...reply!.data, datas: read } };
}
