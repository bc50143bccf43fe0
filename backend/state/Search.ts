import type { Fields } from '../calls/Fields';
import { type Page, paged } from '../calls/paging';
import { Refusal } from '../calls/Refusal';
import type { Db, Value } from './Db';

/** Conditions by the field that asks for them. */
export type Filters = Readonly<Record<string, string>>;

/** Whether a stored text holds the one searched for, without regard to case. */
export const contains = (column: string): string => `instr(lower(${column}), lower(?)) > 0`;

/** The same for a key of a stored record. */
export const holds = (key: string, record = 'record'): string => contains(`json_extract(${record}, '$.${key}')`);

/** Finds somebody by the name that lists show, or by the one they sign in with. */
export const madeBy = (
  key: string,
  table: string,
): string => `(${holds(key, `${table}.record`)} OR ${table}.clerk_id IN (
  SELECT clerk_id FROM role JOIN member ON member.id = role.member
  WHERE role.store_id = ${table}.store_id AND ${contains('member.name')}))`;

/** The conditions of a query, joined by "and". What users type goes along as values, never into the SQL. */
export class Search {
  private readonly conditions: string[] = [];
  readonly values: Value[] = [];

  get sql(): string {
    return this.conditions.join(' AND ') || '1';
  }

  /** A condition may ask for its one value several times. */
  and(condition: string, ...values: Value[]): this {
    const places = condition.split('?').length - 1;
    this.conditions.push(condition);
    this.values.push(...(values.length === 1 ? Array.from({ length: places }, () => values[0]!) : values));
    return this;
  }

  /** Fields without a value ask for nothing. */
  by(fields: Fields, filters: Filters): this {
    for (const [field, condition] of Object.entries(filters)) {
      const value = fields.id(field);
      if (value) this.and(condition, value);
    }
    return this;
  }

  /** @param id of a clerk; "all" and nothing mean everybody */
  clerk(id: string, column = 'clerk_id'): this {
    return id && id !== 'all' ? this.and(`${column} = ?`, id) : this;
  }

  /** From one day to another, both included. */
  days(fields: Fields, column = 'created'): this {
    const [first, last] = fields.places('settimearr');
    const start = startOfDay(fields.id('start_date') || first);
    const end = startOfDay(fields.id('end_date') || last, 1);
    if (start !== undefined) this.and(`${column} >= ?`, start);
    if (end !== undefined) this.and(`${column} < ?`, end);
    return this;
  }
}

/**
 * The rows of a table that are searched for, page by page.
 * @param order by which they are sorted
 */
export function answerPage<Row>(
  db: Db,
  table: string,
  { sql, values }: Search,
  { order, page }: { readonly order: string; readonly page: Page },
  answer: (row: Row) => unknown,
): object {
  const from = `FROM ${table} WHERE ${sql}`;
  const { n } = db.get<{ n: number }>(`SELECT count(*) AS n ${from}`, ...values)!;
  const rows = db.all<Row>(
    `SELECT * ${from} ORDER BY ${order} LIMIT ? OFFSET ?`,
    ...values,
    page.size,
    (page.current - 1) * page.size,
  );
  return paged(rows.map(answer), n, page);
}

/** Seconds at which a day like "2027-01-05" begins, or the day `later` days after it. */
function startOfDay(text: string | undefined, later = 0): number | undefined {
  if (!text) return undefined;
  const [, year, month, day] = /^(\d{4})-(\d{1,2})-(\d{1,2})/.exec(text) ?? [];
  if (!year) throw new Refusal('日期格式错误');
  return new Date(Number(year), Number(month) - 1, Number(day) + later).getTime() / 1000;
}
