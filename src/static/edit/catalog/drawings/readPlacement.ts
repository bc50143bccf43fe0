import { cloneJson } from '@edit/framework/records/cloneJson';

/** Of a stored placement. */
const NUMBERS = new Set(['x', 'y', 'xs', 'ys', 'ro', 'reverse', 'isMain', 'isBase']);

/** A copy with numbers in place of texts, as which catalogs may hold them. Values that are none are left out. */
export function readPlacement<T extends object>(place: T): T {
  const entries = Object.entries(cloneJson(place)).flatMap(([key, value]: [string, unknown]) => {
    if (key === 'children' && Array.isArray(value)) return [[key, (value as object[]).map(readPlacement)]];
    if (!NUMBERS.has(key) || typeof value !== 'string') return [[key, value]];
    return value.trim() && Number.isFinite(Number(value)) ? [[key, Number(value)]] : [];
  });
  return Object.fromEntries(entries) as T;
}
