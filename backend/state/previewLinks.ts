import type { Catalog } from '../Catalog';
import type { Db } from './Db';
import type { Models } from './Models';

interface Parts {
  readonly catalog: Catalog;
  readonly db: Db;
  readonly models: Models;
}

/** The preview page, opened for what a query names. It asks the host in it, since it may be served from elsewhere. */
function linkTo({ base }: Catalog, query: Readonly<Record<string, string>>): string {
  const host = base.replace(/\/$/, '');
  const fields = Object.entries({ ...query, host }).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  return `${base}win/?${fields.join('&')}`;
}

/** Where a customer sees the 3D model that a plan was published as; empty when there is none. Copies show the same. */
export function modelLink({ catalog, db, models }: Parts, plan: number): string {
  const row = db.get<{ id: string | null }>(
    "SELECT json_extract(record, '$.yun3d_id') AS id FROM plan WHERE id = ?",
    plan,
  );
  const published = row?.id ? models.find(row.id) : undefined;
  return published ? linkTo(catalog, { url: published.model, u: published.u }) : '';
}

/** The same for all models of an order, which is named by its share token: its number could be guessed. */
export function orderLink(
  { catalog }: Pick<Parts, 'catalog'>,
  order: { share: string },
  lines: readonly { vr?: unknown }[],
): string {
  return lines.some(({ vr }) => vr) ? linkTo(catalog, { orderId: order.share }) : '';
}
