import { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import { readJson } from '../plans/planFiles';
import {
  filled,
  first,
  id,
  number,
  PHONE,
  readSent,
  region,
  type Rows,
  same,
  type StoredRecord,
  text,
} from '../readers';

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
  // The store that serves the customer, and where the goods go.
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

/** Fields of the delivery address, by those of the buyer's. */
const DELIVERY = {
  address: 'reciver_street_s',
  province_id: 'reciver_province_id_s',
  city_id: 'reciver_city_id_s',
  area_id: 'reciver_area_id_s',
};

/**
 * Applies changes to an order's record. If the goods go to the buyer's house they follow its new address, also when the
 * changes only have the region for them.
 */
export function corrected(order: StoredRecord, changes: StoredRecord): StoredRecord {
  const next = { ...order, ...changes };
  const places = Object.entries(DELIVERY);
  const isHome = places.every(
    ([home, goods]) => order[goods] === order[home] && [order[home], next[home]].includes(next[goods]),
  );
  return order.address && isHome
    ? { ...next, ...Object.fromEntries(places.map(([home, goods]) => [goods, next[home]])) }
    : next;
}

/** How often a window is wanted. */
function count(fields: Fields): number | undefined {
  const value = fields.number('num');
  if (value !== undefined && !(Number.isInteger(value) && value >= 1 && value <= 10_000)) throw new Refusal('数量无效');
  return value;
}

/** What a goods line has beside its plan's figures. */
const LINE: Rows = {
  goods_num: count,
  remark: text('goods_remark'),
  install: text('install'),
  multi_color: id('multi_color'),
  order_type: id('order_type'),
};

export const readLine = (fields: Fields): StoredRecord => readSent(LINE, fields);

/** One window of a plan that is ordered apart from the others. */
export interface SubOrder {
  /** Ids of its parts, joined by ",". */
  readonly items: string;
  /** What the plan's record says of it. */
  readonly record: StoredRecord;
}

/** The windows that a plan is split into; none where it stays whole. */
export function readSubOrders(fields: Fields): SubOrder[] {
  const text = fields.decoded('sub_orders');
  if (!text) return [];
  const { orders } = (readJson(text) ?? {}) as { orders?: unknown };
  if (!Array.isArray(orders) || orders.length < 2 || orders.length > 500) throw new Refusal('拆单数据无效');
  return (orders as unknown[]).map((order) => {
    const entry = new Fields(new Map(Object.entries((order ?? {}) as object)));
    const items = entry.id('items');
    if (!items) throw new Refusal('拆单数据无效');
    return { items, record: readSent(WINDOW, entry) };
  });
}

const WINDOW: Rows = {
  plan_l: number('length'),
  plan_h: number('height'),
  plan_w: number('width'),
  plan_acreage: number('acreage'),
  shape: number('shape'),
  check_type: number('passValidate'),
  color_id: id('colorIDs'),
  color_name: text('colorLabel'),
  brand_id: id('brandID'),
  brand_name: text('brandName'),
  sys_id: id('seriesID'),
  sys_name: text('seriesName'),
  pro_id: id('productID'),
  pro_name: text('productName'),
};

/** Texts that the phone writes over the catalog's names. */
const NAMED = { user_brand: 'brand_name', user_sys: 'sys_name', user_planname: 'pro_name', user_color: 'color_name' };
export const OWN_NAMES = Object.keys(NAMED);

const REMARKS: Rows = same(text, ['planname', 'install', ...OWN_NAMES, 'remark']);

export const readRemarks = (fields: Fields): StoredRecord => readSent(REMARKS, fields);

/** Texts of a window that the phone can also write on its line in the order. */
const WRITTEN = ['planname', 'install'];

/**
 * The figures that a line takes over from its plan when it is added or updated.
 * @param line as it is. What was written on it stays until the plan changes that
 */
export function figuresOf(plan: StoredRecord, line: StoredRecord = {}): StoredRecord {
  const { plan_l = 0, plan_h = 0, plan_w = 0, plan_acreage = 0 } = plan;
  const inPlan = filled(plan, WRITTEN);
  const before = line.inPlan as StoredRecord | undefined;
  const outdated = Object.entries(NAMED).filter(([own, name]) => line[own] && plan[name] && plan[name] !== line[name]);
  return {
    // A colour's own name doesn't fit another colour: the customer would sign for what isn't made.
    ...Object.fromEntries(outdated.map(([own]) => [own, ''])),
    ...Object.fromEntries(Object.entries(inPlan).filter(([key, value]) => value !== before?.[key])),
    inPlan,
    ...filled(plan, ['brand_name', 'sys_name', 'pro_name', 'color_name', 'brand_id']),
    goods_l: plan_l,
    goods_h: plan_h,
    goods_w: plan_w,
    goods_acreage: plan_acreage,
    goods_amount: Number(plan.price) || 0,
    check_type: Number(plan.check_type) || 0,
  };
}
