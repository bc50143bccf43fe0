import type { Catalog } from '../../Catalog';
import type { Db } from '../Db';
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

/** Where a customer sees the 3D model that a plan was published as, and whether the plan has been redrawn since. */
export function modelLink({ catalog, db, models }: Parts, plan: number): { vr: string; vr_outdated?: 1 } {
  const row = db.get<{ id: string | null; isOutdated: number | null }>(
    `SELECT json_extract(record, '$.yun3d_id') AS id, json_extract(record, '$.vr_outdated') AS isOutdated
     FROM plan WHERE id = ?`,
    plan,
  );
  const published = row?.id ? models.find(row.id) : undefined;
  if (!published) return { vr: '' };
  const vr = linkTo(catalog, { url: published.model, u: published.u });
  return row?.isOutdated ? { vr, vr_outdated: 1 } : { vr };
}

/** The same for all models of an order, which is named by its share token: its number could be guessed. */
export function orderLink(
  { catalog }: Pick<Parts, 'catalog'>,
  order: { share: string },
  lines: readonly { vr?: unknown }[],
): string {
  return lines.some(({ vr }) => vr) ? linkTo(catalog, { orderId: order.share }) : '';
}
