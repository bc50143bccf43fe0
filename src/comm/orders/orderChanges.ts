import type { Fields } from '../requests/plusHttp';
import { sendChange } from '../requests/sendChange';
import { askFactory, askOrders, type OrderCall } from './askOrders';
import type { FactoryOrder, OrderRecord } from './records';

interface Change {
  readonly order: string;
  /** Said when it is accepted, in place of the server's own words. */
  readonly done?: string;
}

export const changeOrder = (call: OrderCall, fields: Fields, { done, order }: Change): Promise<boolean> =>
  sendChange(`order ${order}`, () => askOrders(call, fields), done);

export const moveOrder = (
  call: 'upedit' | 'backedit',
  { changed_time: base_time, order_id: order }: OrderRecord,
  fields: Fields,
  done: string,
): Promise<boolean> => changeOrder(call, { editid: order, base_time, ...fields }, { done, order });

export const deleteOrder = ({ changed_time: base_time, order_id: id }: OrderRecord, done?: string): Promise<boolean> =>
  changeOrder('delete', { id, base_time }, { done, order: id });

/** Sends the store's confirmation to the factory. */
export const confirmOrder = (
  { changed_time: base_time, order_id: id }: FactoryOrder,
  storeConfirm_comment: string,
): Promise<boolean> =>
  sendChange(`factory ${id}`, () => askFactory('storeconfirm', { id, storeConfirm_comment, base_time }));
