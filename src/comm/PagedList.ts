import { markRaw } from 'vue';
import { errorOf, type Fields, isSuccess, type ReplyEnvelope, type Result } from './requests/plusHttp';
import { toast } from './tooler';

interface Page<T> {
  readonly list?: readonly T[] | null;
  readonly pagination?: { readonly totalpage?: unknown; readonly total?: unknown } | null;
}

export interface ListWishes<T> {
  /** Sends the request. The fields are `currentPage`, those of the tab and those that are searched for. */
  readonly ask: (fields: Fields) => Result<ReplyEnvelope<Page<T> | any>>;
  readonly tab?: string | number;
  /** The fields that ask for a tab, by default its name as `order_state`. */
  readonly tabFields?: (tab: string | number) => Fields;
  /** The tab that a search looks through, by default the open one. */
  readonly searchTab?: string | number;
  /** Where the reply says how many pages there are. */
  readonly countKey?: 'totalpage' | 'total';
  /** For servers that want no empty fields. */
  readonly omitsEmpty?: boolean;
  /** Refusals are not told. */
  readonly isSilent?: boolean;
  /** Tells rows apart; by their id when not given. */
  readonly keyOf?: (row: T) => string | number;
}

/** Orders have no other id; plans have that of their order beside their own. */
interface HasID {
  readonly id?: string | number;
  readonly order_id?: string | number;
}

/**
 * Rows that are loaded page by page, as the user scrolls. One page is loaded at a time, and answers for an earlier tab
 * or search are dropped. Wrap it in `reactive` for a view. Rows are replaced, never changed in place.
 */
export class PagedList<T extends object> {
  rows: readonly T[] = markRaw([]);
  tab: string | number;
  search: Fields = {};
  isLoading = false;
  /** The next page couldn't be loaded; `next` tries again. */
  isFailed = false;
  private page = 0;
  private pages = 1;
  /** Number of rows in a page. */
  private size = 0;
  /** Number of restarts: answers from before the last one are dropped. */
  private start = 0;

  constructor(private readonly wishes: ListWishes<T>) {
    this.tab = wishes.tab ?? '';
  }

  readonly keyOf = (row: T): string | number => {
    const { id, order_id = '' } = row as HasID;
    return this.wishes.keyOf?.(row) ?? id ?? order_id;
  };

  /** Whether a search hides rows of the tab. */
  get isSearching(): boolean {
    const { omitsEmpty } = this.wishes;
    return Object.values(this.search).some((value) =>
      Array.isArray(value) && !omitsEmpty ? value.some(Boolean) : says(value),
    );
  }

  /** Whether all pages are loaded. */
  get isFinished(): boolean {
    return this.page >= this.pages;
  }

  get isEmpty(): boolean {
    return this.isFinished && !this.rows.length;
  }

  /** Begins anew with the first page. */
  reload(): Promise<void> {
    this.rows = markRaw([]);
    this.page = 0;
    this.pages = 1;
    this.isLoading = false;
    this.isFailed = false;
    this.start++;
    return this.next();
  }

  /**
   * Loads the rows again after a change, without moving the list.
   * @param key of the changed row, if it is only one: then only its page is loaded
   */
  async refresh(key?: string | number): Promise<void> {
    const place = this.rows.findIndex((row) => this.keyOf(row) === key);
    if (place >= 0 && (await this.renewPage(Math.floor(place / this.size)))) return;
    if (await this.exchange(Math.max(1, this.page))) await this.reload();
  }

  /**
   * Loads one page again. If one of its rows is gone, the others move up.
   * @returns false when the page can't be loaded
   */
  private async renewPage(place: number): Promise<boolean> {
    const { size, start } = this;
    const page = pageOf(await this.askPage(place + 1));
    if (start !== this.start) return true;
    if (!page) return false;
    this.count(page);
    const list = page.list ?? [];
    const known = new Set(list.map(this.keyOf));
    const others = (from: number, to?: number): readonly T[] =>
      this.rows.slice(from, to).filter((row) => !known.has(this.keyOf(row)));
    const rows = [...others(0, place * size), ...list, ...others((place + 1) * size)];
    if (rows.length < this.rows.length && !this.isFinished) this.page--; // the next page to load now begins on this one
    this.rows = markRaw(rows);
    return true;
  }

  /** Loads the rows again, without a search. */
  showAll(): Promise<void> {
    return this.isSearching ? this.find({}) : this.refresh();
  }

  /** Loads the first page again, for new rows. If that fails, the old ones stay. */
  async renew(): Promise<void> {
    if (!this.rows.length) return this.reload();
    const failed = await this.exchange(1);
    if (!failed) return;
    this.isLoading = false;
    const refused = failed.find((reply) => reply !== null);
    if (refused && !this.wishes.isSilent) toast(errorOf(refused.data));
  }

  /** Loads the first pages again, and replaces the rows when all have come. @returns the answers if one has failed */
  private async exchange(count: number): Promise<Awaited<Result>[] | null> {
    const start = ++this.start;
    this.isLoading = true;
    this.isFailed = false;
    const replies = await Promise.all(Array.from({ length: count }, (_none, i) => this.askPage(i + 1)));
    if (start !== this.start) return null;
    const pages = replies.flatMap((reply) => pageOf(reply) ?? []);
    if (pages.length < count) return replies;
    this.isLoading = false;
    this.rows = markRaw([]);
    for (const [i, page] of pages.entries()) this.add(page, i + 1);
    return null;
  }

  /** Opens a tab, without a search. */
  changeTab(tab: string | number): Promise<void> {
    this.tab = tab;
    this.search = {};
    return this.reload();
  }

  find(search: Fields): Promise<void> {
    this.tab = this.wishes.searchTab ?? this.tab;
    this.search = search;
    return this.reload();
  }

  /** Replaces one row by its new state. */
  replace(isMeant: (row: T) => boolean, row: T): void {
    this.rows = markRaw(this.rows.map((old) => (isMeant(old) ? row : old)));
  }

  /** Removes a deleted row. Those behind it move up, so that the last loaded page has to be loaded again. */
  drop(row: T): void {
    if (!this.isFinished) this.page = Math.max(0, this.page - 1);
    this.rows = markRaw(this.rows.filter((other) => this.keyOf(other) !== this.keyOf(row)));
  }

  async next(): Promise<void> {
    if (this.isLoading || this.isFinished) return;
    const { start } = this;
    const page = this.page + 1;
    this.isLoading = true;
    this.isFailed = false;
    const reply = await this.askPage(page);
    if (start !== this.start) return;

    this.isLoading = false;
    const answer = pageOf(reply);
    if (answer) return this.add(answer, page);
    this.isFailed = true;
    if (reply && !this.wishes.isSilent) toast(errorOf(reply.data));
  }

  private askPage(currentPage: number): Result {
    return this.wishes.ask({ currentPage, ...this.fields() });
  }

  private count({ pagination }: Page<T>): void {
    this.pages = Number(pagination?.[this.wishes.countKey ?? 'totalpage']) || this.pages;
  }

  private add(answer: Page<T>, page: number): void {
    const { list } = answer;
    if (page === 1) this.size = list?.length ?? 0;
    this.page = page;
    this.count(answer);
    // New records push others to the next page, where they come a second time.
    const known = new Set(this.rows.map(this.keyOf));
    const added = (list ?? []).filter((row) => !known.has(this.keyOf(row)));
    if (added.length) this.rows = markRaw([...this.rows, ...added]);
  }

  private fields(): Fields {
    const { tabFields = (tab) => (tab === '' ? {} : { order_state: tab }), omitsEmpty } = this.wishes;
    const search = Object.entries(this.search).filter(([, value]) => !omitsEmpty || says(value));
    return { ...tabFields(this.tab), ...Object.fromEntries(search) };
  }
}

/** None for an answer without content, which doesn't say that there are no rows. */
const pageOf = (reply: { readonly data: ReplyEnvelope } | null): Page<any> | null =>
  reply && isSuccess(reply.data) ? (reply.data.datas ?? null) : null;

/** Whether a field restricts the search. A span of days does only with two different ends. */
function says(value: unknown): boolean {
  return Array.isArray(value) ? value[0] !== value[1] : value != null && value !== '';
}
