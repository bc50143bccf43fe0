import { isSomebodyElse } from '../../../src/shared/people/isSomebodyElse';
import { type Db, recordOf } from '../Db';
import { corrected } from '../orders/orderFields';
import { blank, type StoredRecord } from '../readers';
import { contains } from '../Search';

/** An order that works by a plan. */
interface Use {
  readonly order_sn: string;
  readonly state: string;
  /** Id of the clerk who looks after the order. */
  readonly clerk_id: string;
  /** 2: the factory has given the line back for changes. */
  readonly editor: number;
}

/** Of a line in an order that is neither deleted nor cancelled. */
const IS_LIVE = "is_del = '0' AND NOT deleted AND state NOT IN ('0', '000')";

/** The orders that work by a plan. What the factory has made of a store's order counts as long as that one is placed. */
const USES = `SELECT order_sn, state, clerk_id, coalesce(json_extract(goods.record, '$.customer_editor'), 1) AS editor
  FROM goods JOIN orders USING (order_id)
  WHERE plan_id = ? AND ${IS_LIVE}
    AND (source IS NULL OR source IN (SELECT order_id FROM orders WHERE state IN ('4', '5')))
  ORDER BY factory, rec_id`;

export const usesOf = (db: Db, plan: number): Use[] => db.all<Use>(USES, plan);

interface PlanOrder {
  readonly order_id: number;
  readonly rec_id: number;
  readonly order_sn: string;
  readonly state: string;
  readonly created: number;
  readonly record: string;
  /** The record of its line there. */
  readonly line: string;
}

/** The one that clients are told of. */
export const orderOf = (db: Db, plan: number): PlanOrder | undefined =>
  db.get<PlanOrder>(
    `SELECT order_id, rec_id, order_sn, state, orders.created, orders.record, goods.record AS line
     FROM goods JOIN orders USING (order_id)
     WHERE plan_id = ? AND ${IS_LIVE} ORDER BY factory, rec_id DESC`,
    plan,
  );

/** The orders of a plan's customer that work by copies of it, each with its (first) copy. */
export interface Copies {
  readonly copies_sn: readonly string[];
  readonly copies_id: readonly string[];
}

/** Finds copies of copies, too, as a split order has them. @param record of the plan, with its customer */
export function copiesOf(db: Db, plan: number, { customername, customertel }: StoredRecord): Copies {
  const copies = db.all<{ order_sn: string; id: number; record: string }>(
    `WITH RECURSIVE copies (id) AS (SELECT ? UNION SELECT plan.id FROM plan JOIN copies ON ordered_from = copies.id)
     SELECT order_sn, min(id) AS id, orders.record FROM copies JOIN goods ON plan_id = id JOIN orders USING (order_id)
     WHERE id <> ? AND source IS NULL AND ${IS_LIVE} GROUP BY order_id ORDER BY order_id`,
    plan,
    plan,
  );
  const own = copies.filter((order) => {
    const { buyer_name, buyer_phone } = recordOf(order);
    return !customername || !isSomebodyElse([customername, customertel], [buyer_name, buyer_phone]);
  });
  return { copies_sn: own.map(({ order_sn }) => order_sn), copies_id: own.map(({ id }) => String(id)) };
}

/** Keys of a plan by those of its order, which has the customer as long as the plan is in it. */
const BUYER = {
  buyer_name: 'customername',
  buyer_phone: 'customertel',
  buyer_id: 'customerID',
  province_id: 'province_id',
  city_id: 'city_id',
  area_id: 'area_id',
  community_name: 'community_name',
  address: 'project_address',
};

/** Further fields of the customer's address, which an order doesn't have. */
const HOME = blank(['area_info', 'community_id', 'house_number', 'element_number', 'room_number']);

/** A plan's record with the buyer of its order. For the same customer, the plan fills in what the order lacks. */
export function withBuyer(plan: StoredRecord, order: StoredRecord): StoredRecord {
  if (!order.buyer_name) return plan;
  const isSame = plan.customername === order.buyer_name;
  const buyer = Object.entries(BUYER).map(([key, name]) => [name, order[key] ?? ''] as const);
  return { ...plan, ...(!isSame && HOME), ...Object.fromEntries(buyer.filter(([, value]) => value || !isSame)) };
}

export function recordWithBuyer(db: Db, plan: { readonly id: number; readonly record: string }): StoredRecord {
  const order = orderOf(db, plan.id);
  return order ? withBuyer(recordOf(plan), recordOf(order)) : recordOf(plan);
}

const buyerIn = (changes: StoredRecord): [key: string, value: unknown][] =>
  Object.entries(BUYER).flatMap(([key, name]) => (changes[name] ? [[key, changes[name]]] : []));

/** The order whose customer changes with that of a plan. */
export const correctedOrder = (db: Db, plan: number, changes: StoredRecord): PlanOrder | undefined =>
  buyerIn(changes).length ? orderOf(db, plan) : undefined;

/** Changes the buyer of the plan's order. @param edit notes who changes it */
export function changeBuyer(
  db: Db,
  plan: number,
  changes: StoredRecord,
  edit: (order: PlanOrder) => StoredRecord,
): void {
  const order = correctedOrder(db, plan, changes);
  if (!order) return;
  const record = corrected(recordOf(order), { ...Object.fromEntries(buyerIn(changes)), ...edit(order) });
  db.run('UPDATE orders SET record = ? WHERE order_id = ?', JSON.stringify(record), order.order_id);
}

/** A condition for plans whose customer, or whose order's buyer, has this value. */
export const isFor = (key: keyof typeof BUYER): string =>
  contains(`coalesce(
    (SELECT nullif(json_extract(orders.record, '$.${key}'), '') FROM goods JOIN orders USING (order_id)
      WHERE plan_id = plan.id AND ${IS_LIVE} ORDER BY factory, rec_id DESC LIMIT 1),
    json_extract(plan.record, '$.${BUYER[key]}'))`);
