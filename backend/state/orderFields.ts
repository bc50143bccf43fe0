import type { Fields } from '../http/Fields';
import { first, id, number, PHONE, readSent, region, type Rows, same, type StoredRecord, text } from './readers';

/** Keys of a stored order, and the fields that fill them; the editor's forms, the phone's and its lists all differ. */
const HEADER: Rows = {
  ...same(text, ['project_name', 'buyer_name', 'community_name', 'site', 'user_add_time']),
  ...same(id, ['buyer_id', 'order_type', 'pro_type', 'intension_id']),
  buyer_phone: text('buyer_phone', PHONE),
  province_id: region('province_id', 0),
  city_id: region('city_id', 1),
  area_id: region('area_id', 2),
  address: first(text('street'), text('address'), text('addr_info'), text('store_address')),
  order_message: first(text('order_message'), text('order_remark'), text('remark')),
  // Who serves the customer, and where the goods go.
  service_id: id('store_id'),
  service_name: text('service_name'),
  service_phone: text('service_phone', PHONE),
  store_discount: id('discount'),
  reciver_province_id_s: region('province_id_s', 0, 'area_arr_s'),
  reciver_city_id_s: region('city_id_s', 1, 'area_arr_s'),
  reciver_area_id_s: region('area_id_s', 2, 'area_arr_s'),
  reciver_street_s: first(text('addr_info_s'), text('store_address_s')),
};

export const readHeader = (fields: Fields): StoredRecord => readSent(HEADER, fields);

/** What a goods line has beside its plan's figures. */
const LINE: Rows = {
  goods_num: number('num'),
  remark: text('goods_remark'),
  multi_color: id('multi_color'),
  order_type: id('order_type'),
};

export const readLine = (fields: Fields): StoredRecord => readSent(LINE, fields);

/** Texts that the phone writes over the catalog's names. */
const REMARKS: Rows = same(text, [
  ...['planname', 'install', 'user_brand', 'user_sys', 'user_planname', 'user_color', 'remark'],
]);

export const readRemarks = (fields: Fields): StoredRecord => readSent(REMARKS, fields);

/** What a line takes over from its plan whenever it is added or updated. */
export function figuresOf(plan: StoredRecord): StoredRecord {
  const { plan_l = 0, plan_h = 0, plan_w = 0, plan_acreage = 0 } = plan;
  const taken = ['planname', 'install', 'brand_name', 'sys_name', 'pro_name', 'color_name', 'brand_id'];
  return {
    ...Object.fromEntries(taken.map((key) => [key, plan[key] ?? ''])),
    ...{ goods_l: plan_l, goods_h: plan_h, goods_w: plan_w, goods_acreage: plan_acreage },
    goods_amount: Number(plan.price) || 0,
    check_type: Number(plan.check_type) || 0,
  };
}
