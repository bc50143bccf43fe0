import { changedSince } from '@edit/server/http/isMeantAgain';
import { phone } from '@phone/platform/Phone';
import { type Fields, isSuccess } from '../requests/plusHttp';
import { askOrders } from './askOrders';
import type { SentOrder } from './NewOrder';
import type { OrderRecord } from './records';
import { sendPhoto } from './sendPhoto';

/**
 * Brings an order that was sent twice up to the last time. What others have changed in it since stays.
 * @param made null when the server doesn't say which one it is
 */
export async function correctOrder(made: OrderRecord | null, first: SentOrder, last: SentOrder): Promise<void> {
  const pictures = last.pictures.filter((path) => !first.pictures.includes(path));
  const changes = changedSince(first.wish, last.wish);
  const isChanged = Object.keys(changes).length > 0;
  if (!isChanged && !pictures.length) return;
  const id = made?.order_id ?? '';
  if (!id || (isChanged && !(await change(id, changes)))) {
    const content = '订单已创建，但后来修改的内容可能没有保存，请在订单中核对！';
    return void (await phone.ask({ title: '提示', content, showCancel: false }));
  }
  for (const path of pictures) await sendPhoto(id, path);
}

async function change(order_id: string, changes: Fields): Promise<boolean> {
  const { addr_info, address = addr_info, order_remark, order_message = order_remark } = changes;
  const reply = await askOrders('updatePreOrder', { ...changes, order_id, address, order_message });
  return reply !== null && isSuccess(reply.data);
}
