import { once } from '../requests/once';
import { errorOf, type Fields, isOvertaken, isSuccess } from '../requests/plusHttp';
import { toast } from '../tooler';
import { askOrders } from './askOrders';
import type { OrderGoodsLine, OrderRecord } from './records';

/** Null when no answer came, or others have changed the record: what was typed stays for another try. */
export type Outcome = 'accepted' | 'refused' | null;

/**
 * Sends a form of the order page, and tells the user how it went.
 * @param renew loads the record again after others have changed it
 */
export async function sendForm(
  call: 'update' | 'updatePreOrder' | 'goodsremark',
  fields: Fields,
  renew: () => Promise<void>,
): Promise<Outcome> {
  return once(`form ${call}`, async () => {
    const reply = await askOrders(call, fields);
    if (!reply) return null;
    const isAccepted = isSuccess(reply.data);
    if (isOvertaken(reply.data)) {
      toast(errorOf(reply.data));
      await renew();
      return null;
    }
    toast(isAccepted ? '订单信息修改成功' : '订单信息修改失败');
    return isAccepted ? 'accepted' : 'refused';
  });
}

/** Store and customer of an order that is past its intention. */
export const fillMain = (order: OrderRecord) => ({
  editid: order.order_id,
  base_time: order.edit_time,
  store_id: order.service_id ?? '',
  store_name_show: order.service_store ?? '',
  service_name: order.service_name ?? '',
  service_phone: order.service_phone ?? '',
  project_name: order.project_name ?? '',
  addr_info_s: order.reciver_info_s?.street ?? '',
  buyer_name: order.buyer_name ?? '',
  buyer_phone: order.buyer_phone ?? '',
  addr_info: order.extend_order_common?.street ?? '',
  order_remark: order.extend_order_common?.order_message ?? '',
});

/**
 * A region as a form sends it.
 * @param ids as the picker has them
 * @param text what the order says of it. A region that it names, but no list of regions knows, is left alone
 */
function regionFields(ids: readonly string[], text: string | undefined, end: '' | '_s'): Fields {
  if (text?.trim() && !ids.some(Boolean)) return {};
  const [province = '', city = '', area = ''] = ids;
  return {
    [`area_arr${end}`]: ids,
    [`province_id${end}`]: province,
    [`city_id${end}`]: city,
    [`area_id${end}`]: area,
  };
}

/** @param region that of the customer @param delivery where the goods go */
export const toMainWish = (
  form: ReturnType<typeof fillMain>,
  order: OrderRecord,
  region: readonly string[],
  delivery: readonly string[],
): Fields => ({
  ...form,
  store_address: form.addr_info,
  store_address_s: form.addr_info_s,
  ...regionFields(region, order.extend_order_common?.area, ''),
  ...regionFields(delivery, order.reciver_info_s?.area, '_s'),
  app: 'orders',
  fnn: 'update',
});

/** Customer of an intention. */
export const fillPre = ({ buyer_name, buyer_phone, edit_time, extend_order_common, order_id }: OrderRecord) => ({
  editid: order_id,
  base_time: edit_time,
  buyer_name: buyer_name ?? '',
  buyer_phone: buyer_phone ?? '',
  street: extend_order_common?.project_address ?? '',
  order_message: extend_order_common?.order_message ?? '',
  site: extend_order_common?.site ?? '',
});

export const toPreWish = (form: ReturnType<typeof fillPre>, area_arr: readonly string[]): Fields => ({
  ...form,
  order_id: form.editid,
  address: form.street,
  area_arr,
});

/** What the phone writes over the catalog's names of a line. */
export const fillNames = (line: OrderGoodsLine) => ({
  editid: line.rec_id,
  base_time: line.edit_time,
  planname: line.extends?.planname ?? '',
  user_brand: line.user_brand ?? '',
  user_sys: line.user_sys ?? '',
  user_planname: line.user_planname ?? '',
  user_color: line.user_color ?? '',
  install: line.extends?.install ?? '',
});

export const fillSub = (line: OrderGoodsLine) => ({ ...fillNames(line), remark: line.remark ?? '' });
