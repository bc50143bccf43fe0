import type { Fields } from '../calls/Fields';

/** Gives a stored value from a call's fields; undefined where the call says nothing about it. */
export type Read = (fields: Fields) => unknown;
export type Rows = Readonly<Record<string, Read>>;
export type StoredRecord = Readonly<Record<string, unknown>>;

/** Of a phone number, in characters. */
export const PHONE = 20;

export const text =
  (name: string, longest?: number): Read =>
  (fields) =>
    fields.has(name) ? fields.text(name, longest) : undefined;

export const id =
  (name: string): Read =>
  (fields) =>
    fields.has(name) ? fields.id(name) : undefined;

export const number =
  (name: string): Read =>
  (fields) =>
    fields.number(name);

/** The same value has other names in other forms. */
export const first =
  (...reads: readonly Read[]): Read =>
  (fields) => {
    for (const read of reads) {
      const value = read(fields);
      if (value !== undefined) return value;
    }
    return undefined;
  };

/** One of the three ids of a region, which some forms send as a list. */
export const region =
  (name: string, place: 0 | 1 | 2, list = 'area_arr'): Read =>
  (fields) =>
    id(name)(fields) ?? (fields.has(list) ? (fields.places(list)[place] ?? '') : undefined);

/** Rows for fields that are stored under their own name. */
export const same = (read: (name: string) => Read, names: readonly string[]): Rows =>
  Object.fromEntries(names.map((name) => [name, read(name)]));

/** The named values of a record, "" where it has none: clients read a missing text as "undefined". */
export const filled = (record: StoredRecord, names: readonly string[]): StoredRecord =>
  Object.fromEntries(names.map((name) => [name, record[name] ?? '']));

/** Texts that nothing has been written to yet. */
export const blank = (names: readonly string[]): Readonly<Record<string, string>> =>
  Object.fromEntries(names.map((name) => [name, '']));

export function readAll(rows: Rows, fields: Fields): StoredRecord {
  return Object.fromEntries(Object.entries(rows).map(([key, read]) => [key, read(fields)]));
}

/** Only what the call says something about. */
export function readSent(rows: Rows, fields: Fields): StoredRecord {
  return Object.fromEntries(Object.entries(readAll(rows, fields)).filter(([, value]) => value !== undefined));
}
