import { type Call, JsonText } from '../calls/Endpoint';
import { pageOf } from '../calls/paging';
import { Refusal } from '../calls/Refusal';
import type { DemoRecord } from '../demo/DemoStore';

/** A plan with its pictures and price sheets, in bytes. */
export const PLAN_LIMIT = 64 * 2 ** 20;

/** What both the platform and the store's own server answer. */
export const listPlans = ({ backend, fields, member }: Call): object =>
  backend.plans.replies.list(member, fields, pageOf(fields));

export const openPlan = ({ backend, fields, member }: Call): JsonText =>
  new JsonText(backend.plans.replies.open(member, fields.id('id')));

export function deletePlan({ backend, fields, member }: Call): string {
  backend.plans.delete(member, fields.id('id'), fields.number('base_time'));
  return '方案删除成功';
}

/** The member's own store, the main one above it, or one below. */
export function store(call: Call): DemoRecord {
  const { catalog, stores } = call.backend;
  const id = call.fields.record('store_id') || call.member.store_id;
  const record = [catalog.tables.store, ...stores.visibleTo(call.member)].find((known) => known.store_id === id);
  if (!record) throw new Refusal('门店不存在');
  return complete(record, call);
}

export function ownStore(call: Call): DemoRecord {
  return complete(call.backend.stores.find(call.member.store_id) ?? {}, call);
}

/** A dealer belongs to the main store's factory and channel, and is served from here too. */
function complete(record: DemoRecord, { backend }: Call): DemoRecord {
  const main = backend.catalog.tables.store;
  const shared = ['distribution_id', 'distribution_name', 'parent_id', 'parent_name', 'craft_company', 'autoSplit'];
  return {
    ...Object.fromEntries(shared.filter((key) => key in main).map((key) => [key, main[key]])),
    ...record,
    server_ip: backend.publicHost,
  };
}
