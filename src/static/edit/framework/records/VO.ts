import { KXObject } from '../core/KXObject';
import { cloneJson } from './cloneJson';
import { Journal } from './Journal';
import { numberOf, textOf } from './rawValues';

/** How a stored value is read. The cache is kept apart by kind: a price is read as text and as number. */
export type Kind = 'text' | 'number' | 'flag' | 'list' | 'map';

export type JsonMap = Record<string, unknown>;

/** What a link needs to know of the record it leads to. */
export interface Linked {
  id: string;
}

export const convert: Record<Kind, (value: unknown, def?: unknown) => unknown> = {
  text: (v, def = '') => (v == null || v === '' ? def : textOf(v)),
  number: (v, def = NaN) => {
    const number = v === undefined ? NaN : numberOf(v);
    return Number.isNaN(number) ? def : number;
  },
  flag: (v, def = false) => (v == null ? def : numberOf(v) !== 0 && textOf(v).toLowerCase() !== 'false'),
  list: (v) => (v == null ? [] : Array.isArray(v) ? v : [v]),
  map: (v, def = null) => parseMap(v) ?? def,
};

/** A map as stored, or the one that a JSON text holds; null for anything else. */
export function parseMap(value: unknown): JsonMap | null {
  if (typeof value === 'string') {
    try {
      value = JSON.parse(value);
    } catch {
      return null; // texts from outside needn't be JSON
    }
  }
  return typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as JsonMap) : null;
}

const plain = (value: unknown): string => String(typeof value === 'boolean' ? Number(value) : value);

/** 7 equals "7", 1 equals true and null equals absent, but 0 and "" differ. */
function same(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (a == null || b == null) return a == null && b == null;
  if (typeof a === 'object' || typeof b === 'object') return false;
  return plain(a) === plain(b);
}

/** A record over a JSON map: typed, cached reads; writes that undo can take back; unknown keys survive. */
export class VO extends KXObject {
  static override readonly interfaces: readonly string[] = ['IClone'];

  /** The working map. Read it through properties; write it only through `setProperty` and its like. */
  declare data: JsonMap;
  /** What the record was last built from, unchanged and shared with its clones. */
  declare raw: object | string | undefined;
  declare rootName: string;
  declare private temp: Record<Kind, Map<string, unknown> | undefined>;
  declare private links: Map<string, Linked> | undefined;

  constructor(raw?: object | string | null, rootName = 'root') {
    super();
    this.rootName = rootName || 'vo';
    this.parse(raw);
  }

  /** Sets up the fields of a record class, at the start of every parse. */
  protected __initProp(): void {}

  /** Rebuilds the record from a map or its JSON text; without `replace` the entries are merged into the present ones. */
  parse(raw?: object | string | null, replace = true): void {
    this.__initProp();
    const entries = cloneJson(typeof raw === 'object' ? raw : parseMap(raw)) as JsonMap | null | undefined;
    this.data = replace ? (entries ?? {}) : { ...this.data, ...entries };
    if (replace && raw) this.raw = raw;
    // All kinds at once: records of one shape are read fastest.
    this.temp = { text: undefined, number: undefined, flag: undefined, list: undefined, map: undefined };
    this.links = undefined;
  }

  get id(): string {
    return this.getProperty('id') as string;
  }

  set id(value: string) {
    this.setProperty('id', value);
  }

  /** The first default given for a key counts until the key is written. */
  getProperty(key: string, kind: Kind = 'text', def?: unknown): unknown {
    const cache = (this.temp[kind] ??= new Map());
    let value = cache.get(key);
    if (value == null) cache.set(key, (value = convert[kind](this.data[key], def)));
    return value;
  }

  /** Writes nothing when the value is the stored one, a number and its text counting as equal. */
  setProperty(key: string, value: unknown): void {
    const old = this.data[key];
    if (same(old, value)) return;
    Journal.write(
      () => this.put(key, value),
      () => this.put(key, old),
      { on: this, key, from: old, to: value },
    );
  }

  /** Removes a key, unless it holds null on purpose. */
  delProperty(key: string): void {
    if (this.data[key] !== null) this.setProperty(key, undefined);
  }

  hasProperty(key: string): boolean {
    return this.data[key] != null;
  }

  /** Back to the value the record was built with. */
  resetProperty(key: string): void {
    const first = (typeof this.raw === 'string' ? parseMap(this.raw) : (this.raw as JsonMap | undefined))?.[key];
    this.setProperty(key, first == null ? undefined : cloneJson(first));
  }

  /** Every write and its way back end here. */
  protected put(key: string, value: unknown): void {
    if (value === undefined) delete this.data[key];
    else this.data[key] = value;
    for (const kind in this.temp) this.temp[kind as Kind]?.delete(key);
    this.written(key);
  }

  /**
   * Called after every write to the record, and after every way back. A record that is part of another passes it on, so
   * that a plan knows what has changed in it.
   */
  written(_key?: string): void {}

  /** A record stored as its id. */
  getLink(key: string, find: (id: string) => unknown): unknown {
    const known = this.knownLink(key);
    if (known) return known;
    const id = textOf(this.data[key] ?? '');
    if (!id) return null;
    const found = find(id) as Linked | null | undefined;
    if (found) (this.links ??= new Map()).set(key, found);
    return found ?? null;
  }

  /** A remembered record counts only while its id is the stored one. */
  protected knownLink(key: string): Linked | null {
    const known = this.links?.get(key);
    if (!known) return null;
    const id = this.data[key];
    if (id == null || id === '') return null;
    // Nearly always both are the same text, which is read fastest from the maps.
    return (known as Partial<VO>).data?.id === id || known.id === textOf(id) ? known : null;
  }

  setLink(key: string, to: Linked | null): void {
    const id = this.data[key];
    const known = this.links?.get(key);
    if (same(id, to?.id) && known === (to ?? undefined)) return;
    Journal.write(
      () => this.pointTo(key, to?.id, to),
      () => this.pointTo(key, id, known),
      { on: this, key, from: id, to: to?.id },
    );
  }

  private pointTo(key: string, id: unknown, to?: Linked | null): void {
    this.put(key, id);
    if (to) (this.links ??= new Map()).set(key, to);
    else this.links?.delete(key);
  }

  /** A record of the same class and content. It keeps the id: give it a new one before registering it. */
  clone(): this {
    return this.cloneAttributes(new (this.constructor as new () => this)());
  }

  protected cloneAttributes(target: this): this {
    target.data = cloneJson(this.data);
    target.raw = this.raw;
    target.rootName = this.rootName;
    return target;
  }

  toJSONObject(): JsonMap {
    return cloneJson(this.data);
  }

  toJSON(): string {
    return JSON.stringify(this.toJSONObject(), null, 2);
  }
}
