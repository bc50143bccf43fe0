import { NoInstance } from '@edit/framework/core/NoInstance';
import { StringUtil } from '@edit/framework/utils/StringUtil';

/** Sort codes as callers pass them; a missing code sorts by the function's own default. */
type SortCodes = number | readonly number[];
type Direction = 1 | -1;

/** Work on lists. What returns nothing changes the list that it is given. */
export class ArrayUtil extends NoInstance {
  static contains<T>(list: readonly T[] | null | undefined, item: T): boolean {
    return list?.includes(item) ?? false;
  }

  /** A new list without the items. */
  static filter<T>(list: readonly T[] | null | undefined, ...items: T[]): T[] {
    return (list ?? []).filter((item) => !items.includes(item));
  }

  /** Removes missing elements; with the flag also empty texts, 0 and false. */
  static normalize(list: unknown[], dropEmptyText = false): void {
    const kept = list.filter((item) => item != null && !(dropEmptyText && StringUtil.empty(item, true)));
    list.splice(0, list.length, ...kept);
  }

  /** Takes the element at one index out and puts it at the other; both are lowered to the last index. */
  static move(list: unknown[], from: number, to: number): void {
    const last = list.length - 1;
    const [item] = list.splice(Math.min(from, last), 1);
    if (last >= 0) list.splice(Math.min(to, last), 0, item);
  }

  static init<T>(length: number, value: T, target: T[] = []): T[] {
    target.length = length;
    return target.fill(value);
  }

  static insertAt<T>(list: T[], index: number, ...items: T[]): number {
    list.splice(Math.max(0, Math.min(index, list.length)), 0, ...items);
    return list.length;
  }

  static push<T>(list: T[], ...items: T[]): number {
    return list.push(...items);
  }

  static concat<T>(list: T[], other: readonly T[]): number {
    for (const item of other) list.push(item);
    return list.length;
  }

  /** Removes the first occurrence of each item, or all of them. */
  static remove<T>(list: T[], once = true, ...items: T[]): number {
    for (const item of items)
      for (let at = list.indexOf(item); at >= 0; at = once ? -1 : list.indexOf(item, at)) list.splice(at, 1);
    return list.length;
  }

  static removeList<T>(list: T[], items: readonly T[]): void {
    ArrayUtil.remove(list, true, ...items);
  }

  /** Turns the list like a wheel: first elements to the end, or last ones to the front when n is negative. */
  static scroll<T>(list: T[], n: number): void {
    if (!list.length) return;
    const turns = ((n % list.length) + list.length) % list.length;
    list.push(...list.splice(0, turns));
  }

  static shift<T>(list: T[]): T | undefined {
    return list.shift();
  }

  static unshift<T>(list: T[], ...items: T[]): number {
    return list.unshift(...items);
  }

  /** The first of every value, told apart by their texts: 1 and "1" are one. */
  static unique<T>(list: readonly T[]): T[] {
    const seen = new Map<string, T>();
    for (const item of list) if (!seen.has(String(item))) seen.set(String(item), item);
    return [...seen.values()];
  }

  static validate(value: unknown): value is unknown[] {
    return Array.isArray(value);
  }

  /** Typed vectors are a kind of list that the editor never makes. */
  static validateVector(_value: unknown): boolean {
    return false;
  }

  static vector2Array<T>(sequence: ArrayLike<T>): T[] {
    return Array.from(sequence);
  }

  static getVectorItemClass(_value: unknown): undefined {
    return undefined;
  }

  /** A sorted copy, by one key after the other: 16 and negative codes fall, all others rise. */
  static sortOn<T>(list: readonly T[], keys: string | readonly string[], codes: SortCodes = []): T[] {
    return sortBy(list, keys, codes, (code) => (code === 16 || code < 0 ? -1 : 1));
  }

  /** A sorted copy with another reading of the codes: only 1 and 16 rise. */
  static sortOn2<T>(list: readonly T[], keys: string | readonly string[], codes: SortCodes = []): T[] {
    return sortBy(list, keys, codes, (code) => (code === 16 || code === 1 ? 1 : -1));
  }

  static sort<T>(list: T[], direction: Direction = 1): T[] {
    return list.sort((a, b) => direction * order(a, b));
  }
}

/** Numbers by value, texts by character codes. */
function order(a: unknown, b: unknown): number {
  return (a as number) < (b as number) ? -1 : (a as number) > (b as number) ? 1 : 0;
}

function sortBy<T>(
  list: readonly T[],
  keys: string | readonly string[],
  codes: SortCodes,
  directionOf: (code: number) => Direction,
): T[] {
  const codeList = typeof codes === 'number' ? [codes] : codes;
  const rules = (typeof keys === 'string' ? [keys] : keys).map((key, i) => ({
    key: key as keyof T,
    direction: directionOf(codeList[i] ?? 0),
  }));
  return [...list].sort((a, b) => {
    for (const { key, direction } of rules) {
      const result = order(a[key], b[key]);
      if (result) return direction * result;
    }
    return 0;
  });
}
