import { ClassUtil } from '../core/ClassUtil';
import { KeyedCollection } from '../records/KeyedCollection';
import { type JsonMap, VO } from '../records/VO';
import { ObjectUtil } from './ObjectUtil';

// Records take further arguments after the raw one.
type RecordClass<T> = new (raw?: any, ...extra: any[]) => T;
type Raws = readonly unknown[] | object | null | undefined;

const listOf = (raws: Raws): readonly unknown[] => (Array.isArray(raws) ? raws : raws ? [raws] : []);

/** Turns lists from servers and files into records, and back. */
export class DataUtil {
  /** Leaves in the list of ids what still has to be loaded. */
  static filter(loaded: KeyedCollection<unknown>, ids: string[], keepLoaded = false): void {
    const missing = ids.filter((id) => id !== '0' && (keepLoaded || loaded.get(id) == null));
    ids.splice(0, ids.length, ...missing);
  }

  /** A record from its raw form; nothing when it can't be built. */
  static resolve<T>(type: RecordClass<T>, raw: unknown, ...extra: unknown[]): T | undefined {
    return ClassUtil.construct(type, raw, ...extra);
  }

  /** Fills a list with records; nothing when there are none. */
  static resolveArr<T>(
    target: T[] | null | undefined,
    raws: Raws,
    type: RecordClass<T>,
    ...extra: unknown[]
  ): T[] | undefined {
    const result = target ?? [];
    result.length = 0;
    for (const raw of listOf(raws)) {
      const record = DataUtil.resolve(type, raw, ...extra);
      if (record) result.push(record);
    }
    return result.length ? result : undefined;
  }

  static resolveCol<T>(
    target: T[] | null | undefined,
    raws: Raws,
    type: RecordClass<T>,
    ...extra: unknown[]
  ): T[] | undefined {
    return DataUtil.resolveArr(target, raws, type, ...extra);
  }

  /** Fills a collection, each record under its own value of the key; nothing when there are none. */
  static resolveMap<T>(
    target: KeyedCollection<T> | null | undefined,
    raws: Raws,
    type: RecordClass<T>,
    key = 'id',
    ...extra: unknown[]
  ): KeyedCollection<T> | undefined {
    const result = target ?? new KeyedCollection<T>();
    result.clear();
    for (const raw of listOf(raws)) {
      const record = DataUtil.resolve(type, raw, ...extra);
      if (record) result.set(String(record[key as keyof T]), record);
    }
    return result.length ? result : undefined;
  }

  /** Writes children into one slot: a single one as itself, two or more as a list. */
  static mappingObj(
    object: JsonMap,
    children: readonly unknown[] | null | undefined,
    key?: string,
    clearFirst = false,
  ): void {
    if (!children) {
      if (clearFirst && key) delete object[key];
      return;
    }
    const [first] = children;
    const slot = key || (first instanceof VO && first.rootName) || 'data';
    if (clearFirst) {
      if (Array.isArray(object[slot])) object[slot] = [];
      else delete object[slot];
    }
    for (const child of children) ObjectUtil.push(object, slot, child instanceof VO ? child.toJSONObject() : child);
  }

  static mappingIDs(object: JsonMap, records: readonly VO[], key = ''): void {
    for (const record of records) ObjectUtil.push(object, key || record.rootName, record.id);
  }
}
