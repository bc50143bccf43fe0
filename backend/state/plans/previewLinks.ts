import type { Catalog } from '../../Catalog';
import type { Db } from '../Db';
import type { Models } from './Models';

interface Parts {
  readonly catalog: Catalog;
  readonly db: Db;
  readonly models: Models;
}

/** Address of the preview page. It has the server's address in it, since the page may be on another one. */
function linkTo({ base }: Catalog, query: Readonly<Record<string, string>>): string {
  const host = base.replace(/\/$/, '');
  const fields = Object.entries({ ...query, host }).map(([key, value]) => `${key}=${encodeURIComponent(value)}`);
  return `${base}win/?${fields.join('&')}`;
}

/** Link to the published 3D model of a plan, and whether the plan was changed since. */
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

/** Link to all models of an order. It has the order's share token, since its number could be guessed. */
export function orderLink(
  { catalog }: Pick<Parts, 'catalog'>,
  order: { share: string },
  lines: readonly { vr?: unknown }[],
): string {
  return lines.some(({ vr }) => vr) ? linkTo(catalog, { orderId: order.share }) : '';
}
