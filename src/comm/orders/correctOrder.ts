import { changedSince } from '@edit/server/http/isMeantAgain';
import { phone } from '@phone/platform/Phone';
import { mayCorrect } from '../forms/mayReplace';
import { type Fields, isSuccess } from '../requests/plusHttp';
import { askOrders } from './askOrders';
import { fillMain, fillPre } from './detailForms';
import type { SentOrder } from './NewOrder';
import type { OrderRecord } from './records';
import { sendPhoto } from './sendPhoto';

/**
 * Brings an order that was sent twice up to the last time. What others have changed in it since stays, unless the user has
 * corrected the same and wants that.
 * @param made null when the server doesn't say what has become of it
 * @param id empty when it doesn't even say which one it is
 */
export async function correctOrder(
  made: OrderRecord | null,
  id: string,
  first: SentOrder,
  last: SentOrder,
): Promise<void> {
  const pictures = last.pictures.filter((path) => !first.pictures.includes(path));
  const changes = changedSince(first.wish, last.wish, first.later);
  // A photo has another name in the order, and each window a type of its own: nobody can correct them from here.
  const isLeft =
    first.pictures.some((path) => !last.pictures.includes(path)) ||
    ('order_type' in changes &&
      made?.extend_order_goods?.some(({ order_type }) => String(order_type) !== String(changes.order_type)));
  const isChanged = Object.keys(changes).length > 0;
  if (!isChanged && !isLeft && !pictures.length) return;
  const isCorrect = id !== '' && (!isChanged || (made !== null && (await change(made, first, changes))));
  if (id) for (const path of pictures) await sendPhoto(id, path, made?.order_sn);
  if (isCorrect && !isLeft) return;
  const content = '订单已创建，但后来修改的内容可能没有保存，请在订单中核对！';
  await phone.ask({ title: '提示', content, showCancel: false });
}

async function change(made: OrderRecord, { later = [], wish }: SentOrder, changes: Fields): Promise<boolean> {
  if (!(await mayCorrect({ ...fillMain(made), ...fillPre(made) }, [wish, ...later], changes))) return false;
  const { edit_time: base_time, order_id } = made;
  const { addr_info, address = addr_info, order_remark, order_message = order_remark } = changes;
  const reply = await askOrders('updatePreOrder', { ...changes, order_id, base_time, address, order_message });
  return reply !== null && isSuccess(reply.data);
}
