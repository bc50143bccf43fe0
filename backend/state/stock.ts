import { createHash } from 'node:crypto';
import type { Backend } from '../calls/Endpoint';

/** Puts the demo store's records into a new database, and adds later ones to an old one. */
export function stock(backend: Backend): void {
  const { customers, db, members, models, plans, stores } = backend;
  db.transaction(() => {
    members.stock();
    stores.stock();
    plans.stock();
    customers.stock();
    models.stock();
    stockOrders(backend);
  });
}

function stockOrders(backend: Backend): void {
  const { catalog, db, factoryOrders, members, orders, plans } = backend;
  const store = catalog.tables.store;
  const storeID = String(store.store_id);
  const staff = members.staff(storeID);
  const last = db.lastID('orders');

  for (const order of catalog.tables.orders.filter(({ id }) => Number(id) > last)) {
    const { clerk_id, count, created, deleted, isFactory, isIntention, photos, record, source, state } = order;
    const kind = isFactory ? factoryOrders : orders;
    const member = staff.find((known) => known.clerk_id === clerk_id)!;
    const row = kind.insert({
      order_id: Number(order.id),
      store_id: storeID,
      clerk_id,
      created,
      state,
      factory: Number(isFactory),
      source: source === null ? null : Number(source),
      intention: Number(isIntention),
      record: JSON.stringify({ ...orders.ownStore(member), ...record, add_username: member.truename }),
    });
    for (const id of [...order.plans, ...deleted]) {
      // The plan may be gone from a store that has been used.
      if (!db.get('SELECT 1 FROM plan WHERE id = ?', Number(id))) continue;
      const customer = {
        customername: record.buyer_name,
        customertel: record.buyer_phone,
        customerID: record.buyer_id,
      };
      const plan = kind.lines.copyPlan(member, plans.rows.find(member, id), { created, record: customer });
      const line = kind.lines.add(member, row, plan, { goods_num: count }, created);
      if (deleted.includes(id)) db.run("UPDATE goods SET is_del = '1' WHERE rec_id = ?", line.rec_id);
    }
    for (const path of photos) {
      const { body, type } = catalog.files.get(path.slice(catalog.base.length))!;
      const name = createHash('sha256').update(`${order.id} ${path}`).digest('hex').slice(0, 32);
      kind.photos.store(row.order_id, `${name}.jpg`, type, Buffer.from(body));
    }
  }
}
