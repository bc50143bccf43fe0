import { IDUtil } from '../core/IDUtil';
import { Journal } from './Journal';

interface Item<T> {
  value: T;
  rank: number;
}

/** Keys that are whole numbers keep their numeric place; plain objects draw the line at the same value. */
const WHOLE = /^(0|[1-9]\d{0,9})$/;
const FIRST_OTHER = 2 ** 32;

/** A collection that answers a lookup: writing into it would change nothing but the answer. */
export type FoundRecords<T> = Pick<
  KeyedCollection<T>,
  'get' | 'contains' | 'forEach' | 'toArray' | 'keys' | 'getItemAt'
> & { readonly length: number };

/**
 * Records by id: whole numbers first and rising, then the other keys as they were first set. Undo brings a record back
 * to its old place, since lookups and stored files follow this order.
 */
export class KeyedCollection<T> {
  readonly vid = IDUtil.generateID();
  private readonly items = new Map<string, Item<T>>();
  private sorted: readonly T[] | null = null;
  private last = FIRST_OTHER;

  /**
   * Found records by their id or another member, in the order given. Collecting them is no edit, so no journal notes it.
   */
  static of<T extends { id: string }>(values: readonly T[]): KeyedCollection<T>;
  static of<T>(values: readonly T[], key: keyof T): KeyedCollection<T>;
  static of<T>(values: readonly T[], key = 'id' as keyof T): KeyedCollection<T> {
    const found = new KeyedCollection<T>();
    values.forEach((value, rank) => found.items.set(String(value[key]), { value, rank }));
    return found;
  }

  get(key: string): T | undefined {
    return this.items.get(key)?.value;
  }

  set(key: string, value: T): void {
    const old = this.items.get(key);
    const rank = old?.rank ?? (WHOLE.test(key) && +key < FIRST_OTHER - 1 ? +key : ++this.last);
    Journal.write(
      () => this.put(key, { value, rank }),
      () => this.put(key, old),
      { on: this, key, from: old?.value, to: value },
    );
  }

  delete(key: string): void {
    const old = this.items.get(key);
    if (!old) return;
    Journal.write(
      () => this.put(key),
      () => this.put(key, old),
      { on: this, key, from: old.value, to: undefined },
    );
  }

  /** Every change and its way back end here: an index over the values is kept in an override. */
  protected put(key: string, item?: Item<T>): void {
    if (item) this.items.set(key, item);
    else this.items.delete(key);
    this.sorted = null;
  }

  /** True when the value under the key is there and isn't false, 0 or an empty text. */
  contains(key: string): boolean {
    return Boolean(this.get(key));
  }

  clear(): void {
    for (const key of Array.from(this.items.keys())) this.delete(key);
  }

  /** In entry order; entries may be set and deleted meanwhile. */
  forEach(visit: (value: T) => void, self?: unknown): void {
    for (const value of this.toArray()) visit.call(self, value);
  }

  /** The values in entry order. The list is shared: it is never changed, a later change makes a new one. */
  toArray(): readonly T[] {
    return (this.sorted ??= this.ranked().map(([, item]) => item.value));
  }

  keys(): string[] {
    return this.ranked().map(([key]) => key);
  }

  getItemAt(index: number): T | undefined {
    return this.toArray()[index];
  }

  /** Another collection with the same values. */
  clone(): KeyedCollection<T> {
    const copy = new KeyedCollection<T>();
    for (const [key, item] of this.ranked()) copy.set(key, item.value);
    return copy;
  }

  get length(): number {
    return this.items.size;
  }

  /** Keeps the first entries and removes the rest. */
  set length(count: number) {
    for (const key of this.keys().slice(count)) this.delete(key);
  }

  destroy(): void {}

  private ranked(): [string, Item<T>][] {
    return [...this.items].sort(([, a], [, b]) => a.rank - b.rank);
  }
}
