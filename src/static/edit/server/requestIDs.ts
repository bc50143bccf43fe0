import type { Fields } from './http/request';

export type ID = string | number | null | undefined;

/** Page sizes that ask for all records, as the different calls take them. */
export const ALL = 6666666;
export const UNLIMITED = Number.MAX_VALUE;

const NONE = new Set(['', '0', 'null', 'undefined']);

/** Each id once, without those that stand for nothing. */
export const uniqueIDs = (ids: Iterable<ID>): string[] =>
  [...new Set([...ids].map(String))].filter((id) => !NONE.has(id));

/** The load for what is missing; none when nothing is. */
export const when = <T, L>(missing: readonly T[], load: (missing: T[]) => L): L[] =>
  missing.length ? [load([...missing])] : [];

/** The fields that have something to say. */
export function given(fields: Fields): Fields {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value != null && value !== ''));
}

/** Either the records with these ids, or all that belong to one record, named by the field. */
export type Scope<T extends { id: string }> = T | readonly ID[];

export const isList = <T extends { id: string }>(scope: Scope<T>): scope is readonly ID[] => Array.isArray(scope);

/** The fields for a scope; none when no id is left, since a call without any would answer everything. */
export function within<T extends { id: string }>(scope: Scope<T>, field: string, others: Fields = {}): Fields | null {
  if (!isList(scope)) return { ...others, [field]: scope.id };
  const ids = uniqueIDs(scope).join();
  return ids ? { ...others, ids } : null;
}
