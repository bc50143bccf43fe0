import { askPlatform } from '../askPlatform';
import { appConfig } from '../appConfig';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from '../plusHttp';
import { readData } from '../tooler';
import type { OrderRecord } from './records';

/** What the platform's app for orders can do. */
export type OrderCall =
  | 'list'
  | 'getnum'
  | 'getone'
  | 'upedit'
  | 'backedit'
  | 'update'
  | 'updatePreOrder'
  | 'createPreOrder'
  | 'delete'
  | 'delete_goods'
  | 'restoreGoods'
  | 'goodsremark'
  | 'imgup'
  | 'imgdelete'
  | 'allcopy'
  | 'batchOrder';

/** Asks for the store's own orders. */
export const askOrders = <T = any>(call: OrderCall, fields?: Fields): Result<ReplyEnvelope<T>> =>
  askPlatform<T>('orders', call, fields);

/** Asks the store's ERP server for the factory's orders. @param place where its address is stored */
export function askFactory<T = any>(
  call: 'list' | 'getnum' | 'getone' | 'storeconfirm',
  fields: Fields = {},
  place: 'erpHost' | 'comHost' = 'erpHost',
): Result<ReplyEnvelope<T>> {
  const service = call === 'getone' ? {} : { erpservice: 1 };
  return httpPost<ReplyEnvelope<T>>(`${readData(place) ?? ''}api/orders/${call}`, { ...service, ...fields });
}

/** Addresses of an order's photos from the building site. */
export const photosOf = ({ store_id, extend_order_common }: Partial<OrderRecord>): string[] =>
  (extend_order_common?.house_imgarr ?? []).map((name) => photoAddress(store_id, name));

export const photoAddress = (storeID: string | undefined, name: string): string =>
  `${appConfig.cvnHost}data/upload/order/${storeID ?? ''}/${name}`;
