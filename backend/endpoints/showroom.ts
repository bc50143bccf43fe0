import { pick } from '../../src/static/edit/framework/records/pick';
import type { Call, Endpoints } from '../calls/Endpoint';
import { pageOf } from '../calls/paging';
import type { DemoRecord } from '../demo/DemoStore';
import { recordOf } from '../state/Db';
import type { OrderRow } from '../state/orders/Orders';
import type { StoredRecord } from '../state/readers';

const windowAt = ({ backend }: Call, site: unknown): DemoRecord | undefined =>
  backend.catalog.tables.sampleWindows.find((window) => window.site === site);

/** Customers who want what they have seen in the showroom: intentions that name a place there. */
function applications(call: Call): object {
  const { backend, fields, member } = call;
  const { store } = backend.catalog.tables;
  const page = pageOf(fields);
  const asked = backend.orders.fromShowroom(member);
  const list = asked.slice((page.current - 1) * page.size, page.current * page.size).map((row: OrderRow) => {
    const record = recordOf(row);
    const { id, guid } = windowAt(call, record.site) ?? {};
    return {
      id: id ?? String(row.order_id),
      guid: guid ?? '',
      ...pick(store, 'distribution_id', 'distribution_name'),
      store_id: store.parent_id,
      store_name: store.parent_name,
      name: record.buyer_name,
      user_phone: record.buyer_phone,
      ...pick(record, 'service_store', 'service_name', 'service_phone'),
      status: row.state === '1' ? 1 : 2,
    };
  });
  const pages = Math.ceil(asked.length / page.size);
  // This list alone reads its number of pages from `total`.
  return { list, pagination: { current: page.current, total: pages, totalpage: pages, totalPage: pages } };
}

/** The product that an intention is about: that of the sample window, or the store's first. */
function purpose(call: Call): object {
  const { backend, fields, member } = call;
  const record = JSON.parse(backend.orders.find(member, fields.id('id')).record) as StoredRecord;
  const [series] = backend.catalog.tables.series;
  const [product] = backend.catalog.tables.products;
  const shown = windowAt(call, record.site) ?? { brand_id: series?.brand_id, sys_id: series?.id, pro_id: product?.id };
  return {
    ...pick(shown, 'brand_id', 'sys_id', 'pro_id'),
    buyer_name: record.buyer_name ?? '',
    buyer_phone: record.buyer_phone ?? '',
    street: record.address ?? '',
  };
}

export const SHOWROOM: Endpoints = {
  'yc/getList': ({ backend }) => backend.catalog.tables.sampleWindows,
  'yc/getDesignList': applications,
  'yc/getPurposeOne': purpose,
};
