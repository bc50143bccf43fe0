import type { Catalog } from '../Catalog';
import type { DemoRecord } from '../demo/DemoStore';
import type { Db } from './Db';

interface Parts {
  readonly catalog: Catalog;
  readonly db: Db;
}

/** The preview page, opened for what a query names. It asks the host in it, since it may be served from elsewhere. */
function linkTo({ base }: Catalog, query: Readonly<Record<string, string>>): string {
  const host = base.replace(/\/$/, '');
  const fields = Object.entries({ ...query, host }).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  return `${base}win/?${fields.join('&')}`;
}

/** The 3D model that a plan was published as; copies of the plan show the same. */
export function publishedModel({ catalog, db }: Parts, plan: number): DemoRecord | undefined {
  const row = db.get<{ id: string | null }>(
    "SELECT json_extract(record, '$.yun3d_id') AS id FROM plan WHERE id = ?",
    plan,
  );
  return row?.id ? catalog.tables.publishedModels.find(({ id }) => id === row.id) : undefined;
}

/** Where a customer sees the model of a plan; empty when there is none. */
export function modelLink(parts: Parts, plan: number): string {
  const published = publishedModel(parts, plan);
  return published ? linkTo(parts.catalog, { url: String(published.model), u: String(published.u) }) : '';
}

/** The same for all models of an order, which is named by its share token: its number could be guessed. */
export function orderLink({ catalog }: Parts, order: { share: string }, lines: readonly { vr?: unknown }[]): string {
  return lines.some(({ vr }) => vr) ? linkTo(catalog, { orderId: order.share }) : '';
}
