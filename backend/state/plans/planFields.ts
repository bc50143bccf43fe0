import type { Fields } from '../../calls/Fields';
import { id, number, PHONE, readAll, type Rows, same, type StoredRecord, text } from '../readers';

/** The summaries name every sash, so they grow with the plan. */
const SUMMARIES = ['glass_solutionInfo', 'flyscreenInfo', 'metalsGlassInfo', 'metalsFlyscreenInfo'];

/** Keys of a stored plan, and how a save's fields fill them. */
const RECORD: Rows = {
  ...same(id, ['brand_id', 'sys_id', 'pro_id', 'color_id', 'colorZ_id', 'intension_id']),
  ...same(text, ['customername', 'version', 'brand_name', 'sys_name', 'pro_name', 'pro_type']),
  ...same(text, ['color_name', 'colorZ_name', 'install', 'origin']),
  ...same((name) => text(name, 100_000), SUMMARIES),
  ...same(number, ['shape', 'check_type', 'price', 'cntzs', 'cntzb']),
  customertel: text('customertel', PHONE),
  customerID: id('customerid'),
  plan_l: number('length'),
  plan_h: number('height'),
  plan_w: number('width'),
  show_offer: number('priceVisible'),
  holeList: (fields) => (fields.has('holeList') ? fields.list('holeList') : undefined),
};

/** Where the window goes. A save leaves it out while the plan is in an order. */
const CUSTOMER = {
  ...same(id, ['province_id', 'city_id', 'area_id', 'community_id']),
  ...same(text, ['area_info', 'community_name', 'house_number', 'element_number', 'room_number', 'project_address']),
};

const DEALER: Rows = {
  service_id: id('service_id'),
  service_name: text('service_name'),
  service_phone: text('service_phone', PHONE),
  reciver_province_id_s: id('province_id_s'),
  reciver_city_id_s: id('city_id_s'),
  reciver_area_id_s: id('area_id_s'),
  reciver_street_s: text('addr_info_s'),
};

const BUYER = ['customername', 'customertel', 'customerID'];
const MAKING = Object.keys({ ...RECORD, ...DEALER }).filter((key) => !BUYER.includes(key));

/** The part of a stored record that says how a window is made and paid, and not for whom. */
export const makingOf = (record: StoredRecord): StoredRecord =>
  Object.fromEntries(MAKING.map((key) => [key, record[key]]));

/** Fields that the lists of the phone can change. */
export const CHANGES: Rows = {
  ...same(text, ['planname', 'customername', 'project_address', 'order_remark']),
  customertel: text('customertel', PHONE),
};

const isEmpty = (record: StoredRecord): boolean => Object.values(record).every((value) => value === undefined);

/**
 * Applies a save to the stored record. Keys that no save sends stay as they are; all others are replaced, so that
 * values removed in the editor are removed here, too.
 */
export function mergeSave(old: StoredRecord, fields: Fields): StoredRecord {
  const sent = readAll(RECORD, fields);
  // The price goes with its sheet, which stays when a save brings none.
  const record: StoredRecord = { ...old, ...sent, price: sent.price ?? old.price };

  // A save without an address comes from a plan in an order, or there is none. It must not pass to another customer.
  const sameCustomer = old.customername === record.customername && old.customertel === record.customertel;
  const customer = readAll(CUSTOMER, fields);
  if (!isEmpty(customer) || !sameCustomer) Object.assign(record, customer);

  const dealer = readAll(DEALER, fields);
  if (!isEmpty(dealer)) Object.assign(record, dealer);
  return record;
}

/** Whether a clerk or the store itself has made a plan. Accounts have other numbers for the same. */
export const madeByClerk = ({ is_clerk }: { readonly is_clerk: string }): string => (is_clerk === '2' ? '1' : '2');
