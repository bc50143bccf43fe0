import type { DemoRecord } from '../demo/DemoStore';
import { pageOf } from '../http/paging';
import { Refusal } from '../http/Refusal';
import { type Call, JsonText } from './Endpoint';

/** A plan with its pictures and price sheets, in bytes. */
export const PLAN_LIMIT = 64 * 2 ** 20;

/** What both the platform and the store's own server answer. */
export const listPlans = ({ backend, fields, member }: Call): object =>
  backend.plans.list(member, fields, pageOf(fields));

export const openPlan = ({ backend, fields, member }: Call): JsonText =>
  new JsonText(backend.plans.open(member, fields.id('id')));

export function deletePlan({ backend, fields, member }: Call): string {
  backend.plans.delete(member, fields.id('id'));
  return '方案删除成功';
}

/** The member's own store, the main one above it, or one below. */
export function store({ backend, fields, member }: Call): DemoRecord {
  const { catalog, publicHost } = backend;
  const main = catalog.tables.store;
  const id = fields.id('store_id') || member.store_id;
  const record = [main, ...catalog.storesOf(member)].find((known) => known.store_id === id);
  if (!record) throw new Refusal('门店不存在');
  // A dealer belongs to the same factory and channel, and is served from here too.
  const shared = ['distribution_id', 'distribution_name', 'parent_id', 'parent_name', 'craft_company', 'autoSplit'];
  return {
    ...Object.fromEntries(shared.filter((key) => key in main).map((key) => [key, main[key]])),
    ...record,
    server_ip: publicHost,
  };
}
