import type { Fields } from './Fields';

export interface Page {
  /** From 1. */
  readonly current: number;
  readonly size: number;
}

/** Page sizes from here on mean "all records": clients ask for them with the largest number they know. */
const ALL = 2 ** 31;

export function pageOf(fields: Fields): Page {
  const whole = (value: number): number => Math.min(ALL, Math.max(1, Math.trunc(value)));
  const current = fields.number('currentPage');
  return {
    current: whole(current ?? 1),
    size: whole(fields.number('pageSize') ?? (current === undefined ? ALL : 10)),
  };
}

/** Records beside the position of their page; some clients read `totalPage`, others `totalpage`. */
export function paged(list: readonly unknown[], total: number, page: Page): object {
  const pages = Math.ceil(total / page.size);
  return { list, pagination: { current: page.current, total, totalpage: pages, totalPage: pages } };
}

export function pageFrom(records: readonly unknown[], fields: Fields): object {
  const page = pageOf(fields);
  const start = (page.current - 1) * page.size;
  return paged(records.slice(start, start + page.size), records.length, page);
}
