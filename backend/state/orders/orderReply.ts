import { pick } from '../../../src/static/edit/framework/records/pick';
import type { Catalog } from '../../Catalog';
import { editTimeOf } from '../edits';
import { blank } from '../readers';
import type { OrderRow } from './Orders';
import { progressOf } from './orderStates';

type Line = Readonly<Record<string, unknown>>;

/** Clients read a missing text as "undefined". */
function reader(row: OrderRow): (key: string) => string {
  const record = JSON.parse(row.record) as Record<string, string | undefined>;
  return (key) => String(record[key] ?? '');
}

/** Same keys, same values. */
const taken = (text: (key: string) => string, keys: readonly string[]): Record<string, string> =>
  Object.fromEntries(keys.map((key) => [key, text(key)]));

const CUSTOMER = ['project_name', 'buyer_id', 'buyer_name', 'buyer_phone', 'order_type', 'reject_message'];
const DEALER = ['service_id', 'service_store', 'service_name', 'service_phone'];
const DEALER_REGION = ['reciver_province_id_s', 'reciver_city_id_s', 'reciver_area_id_s'];
/** Shown once goods are on their way. */
const DELIVERY = ['delivery_time', 'freight_id', 'freight_name', 'freight_phone', 'logistics', 'detail_url'];

/** An order as clients read it. The editor and the phone each have their own keys for the customer's address. */
export function orderReply(
  { areaText, tables: { store } }: Catalog,
  row: OrderRow,
  lines: readonly Line[],
  photos: readonly string[],
): Record<string, unknown> {
  const text = reader(row);
  const total = lines.reduce((sum, line) => sum + Number(line.sell_price), 0).toFixed(2);
  const region = taken(text, ['province_id', 'city_id', 'area_id']);
  const area = areaText(...Object.values(region));
  const address = text('address');
  return {
    order_id: String(row.order_id),
    order_sn: row.order_sn,
    order_state: row.state,
    store_id: row.store_id,
    ...taken(text, [...CUSTOMER, ...DEALER, ...DEALER_REGION]),
    ...pick(store, 'distribution_id', 'distribution_name'),
    production_userid: store.parent_id,
    production_username: store.parent_name,
    add_time: row.created,
    user_add_time: text('user_add_time'),
    edit_time: editTimeOf(row),
    // With its windows, which may also have been taken out.
    changed_time: Math.max(editTimeOf(row), ...lines.map(({ edit_time }) => Number(edit_time) || 0)),
    add_userid: row.clerk_id,
    add_username: text('add_username'),
    ...blank(DELIVERY),
    reciver_info_s: {
      area: areaText(...DEALER_REGION.map(text)),
      street: text('reciver_street_s'),
    },
    store_discount: text('store_discount') || '1',
    order_amount: total,
    sell_price: total,
    extend_userplan: lines.map(({ vr }) => ({ vr_url: vr })),
    extend_order_common: {
      order_message: text('order_message'),
      site: text('site'),
      house_imgarr: photos,
      reject_time: Number(text('reject_time')),
      reject_order_message: text('reject_message'),
      ...region,
      area,
      project_address: address,
      street: address,
      reciver_name: text('buyer_name'),
      ...Object.fromEntries(Object.entries(region).map(([key, id]) => [`reciver_${key}`, id])),
      reciver_info: {
        address,
        area,
        street: address,
        tel_phone: text('buyer_phone'),
        community_name: text('community_name'),
      },
    },
    extend_order_goods: lines,
  };
}

/** The fields that only the factory's order has. @param source number of the store's order */
export function factoryReply(row: OrderRow, source: string): Record<string, unknown> {
  const text = reader(row);
  return {
    yunorder_sn: source,
    delete_state: text('delete_state') || '0',
    ...taken(text, ['storeConfirm_order', 'storeConfirm_comment']),
    ...progressOf(row.state),
  };
}
