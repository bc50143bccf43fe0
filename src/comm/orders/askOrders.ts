import { appConfig } from '../appConfig';
import { askPlatform, changePlatform } from '../requests/askPlatform';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { press } from '../requests/press';
import { readData } from '../tooler';
import { readOrders } from './readOrder';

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
export async function askOrders<T = any>(call: OrderCall, fields: Fields = {}): Result<ReplyEnvelope<T>> {
  if (!READS.has(call)) return changePlatform<T>('orders', call, fields);
  return readOrders(await askPlatform<T>('orders', call, fields));
}

const READS: ReadonlySet<string> = new Set(['list', 'getone', 'getnum']);

/** Asks the store's ERP server for the factory's orders. @param place where its address is stored */
export async function askFactory<T = any>(
  call: 'list' | 'getnum' | 'getone' | 'storeconfirm',
  fields: Fields = {},
  place: 'erpHost' | 'comHost' = 'erpHost',
): Result<ReplyEnvelope<T>> {
  const service = call === 'getone' ? {} : { erpservice: 1 };
  const ask = (all: Fields): Result<ReplyEnvelope<T>> =>
    httpPost<ReplyEnvelope<T>>(`${readData(place) ?? ''}api/orders/${call}`, { ...service, ...all });
  return READS.has(call) ? readOrders(await ask(fields)) : press(fields, ask);
}

/** Of a photo from the building site, by the store of its order. */
export const photoAddress = (storeID: string | undefined, name: string): string =>
  `${appConfig.cvnHost}data/upload/order/${storeID ?? ''}/${name}`;
