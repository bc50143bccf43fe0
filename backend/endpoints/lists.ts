import type { Answer } from '../calls/Endpoint';
import type { Fields } from '../calls/Fields';
import { pageFrom } from '../calls/paging';
import type { DemoRecord, DemoStore } from '../demo/DemoStore';

type Tables = { [K in keyof DemoStore as DemoStore[K] extends readonly DemoRecord[] ? K : never]: DemoStore[K] };
export type TableName = keyof Tables;

/** Keys of the records by the field that asks for their values. */
export type Filters = Readonly<Record<string, string>>;

/** Records that have the values asked for, in the order in which these were given; an empty field asks for nothing. */
export function choose(records: readonly DemoRecord[], fields: Fields, filters: Filters): readonly DemoRecord[] {
  let chosen = records;
  for (const [field, key] of Object.entries(filters)) {
    const values = fields.list(field);
    if (values.length === 0) continue;
    const places = new Map(values.map((value, place) => [value, place]));
    const placeOf = (record: DemoRecord): number => places.get(String(record[key])) ?? -1;
    chosen = chosen.filter((record) => placeOf(record) >= 0);
    if (places.size > 1) chosen = [...chosen].sort((a, b) => placeOf(a) - placeOf(b));
  }
  return chosen;
}

/** Answers a table page by page. */
export function list(table: TableName, filters: Filters = {}): Answer {
  return ({ backend, fields }) => pageFrom(choose(backend.catalog.tables[table], fields, filters), fields);
}

export const emptyList: Answer = ({ fields }) => pageFrom([], fields);

/** Whether a record's texts contain the one searched for. */
export function matches(record: DemoRecord, text: string, keys: readonly string[]): boolean {
  const wanted = text.toLowerCase();
  return keys.some((key) =>
    String(record[key] ?? '')
      .toLowerCase()
      .includes(wanted),
  );
}
