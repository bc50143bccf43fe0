import { Journal } from './Journal';
import type { JsonMap, Kind, VO } from './VO';

/** One property of a record class: its stored key, how it is read, what it is when absent. */
export interface Row<T> {
  key: string;
  /** Text, number and so on as stored; or held by the record itself. */
  kind: Kind | 'held';
  def?: T;
  find?: (id: string) => T;
  /** The number that means yes, where a server's number stands for a switch. */
  yes?: 1 | 2;
}

export const text = (key: string, def = ''): Row<string> => ({ key, kind: 'text', def });
export const num = (key: string, def = NaN): Row<number> => ({ key, kind: 'number', def });
export const flag = (key: string, def = false): Row<boolean> => ({ key, kind: 'flag', def });
/** A switch that servers send as 1 or 2; as a rule 2 means yes. */
export const toggle = (key: string, def = false, yes: 1 | 2 = 2): Row<boolean> => ({ key, kind: 'number', def, yes });
/** One or many, as stored files have it. Read-only: a changed list is a new list. */
export const list = <T>(key: string): Row<readonly T[]> => ({ key, kind: 'list' });
/** A map, also when it is stored as its JSON text. Read-only like a list. */
export const map = <T extends object = JsonMap>(key: string): Row<Readonly<T> | null> => ({ key, kind: 'map' });
/** Another record, stored as its id. */
export const link = <T>(key: string, find: (id: string) => T | null): Row<T | null> => ({ key, kind: 'text', find });
/**
 * What the record holds beside its stored map: another record, what a parent stores, what was worked out. Undo takes
 * assignments back like any other; what an assigned record holds is its own business.
 */
export const held = <T>(first: T): Row<T> => ({ key: '', kind: 'held', def: first });

// A mixin's base takes any arguments.
type Ctor<T> = new (...args: any[]) => T;
type Values<F> = { [K in keyof F]: F[K] extends Row<infer T> ? T : never };

/**
 * A record class with accessors for declared properties:
 * `class BarData extends record(PartData, { offset: num('offset', 0) }) {}`
 */
export function record<B extends Ctor<VO>, F extends Record<string, Row<any>>>(Base: B, rows: F): B & Ctor<Values<F>>;
/** Of a class without a stored map: all its properties are held. */
export function record<B extends Ctor<object>, F extends Record<string, Row<any>>>(
  Base: B,
  rows: F,
): B & Ctor<Values<F>>;
export function record(Base: Ctor<object>, rows: Record<string, Row<any>>): Ctor<object> {
  const Rec = class extends Base {};
  for (const [name, row] of Object.entries(rows)) {
    const accessors = row.kind === 'held' ? heldAccessors(name, row) : storedAccessors(row, row.kind);
    Object.defineProperty(Rec.prototype, name, { configurable: true, ...accessors });
  }
  return Rec;
}

function heldAccessors(name: string, { def }: Row<any>): PropertyDescriptor & ThisType<Record<symbol, unknown>> {
  const slot = Symbol(name);
  return {
    get() {
      const value = this[slot];
      return value === undefined ? def : value;
    },
    set(value) {
      const old = this[slot];
      if ((old === undefined ? def : old) === value) return;
      const write = (to: unknown) => (): void => {
        this[slot] = to;
        const { data, rootName } = this as Partial<VO>;
        if (data || !rootName) (this as Partial<VO>).written?.(name); // not while a record is being built
      };
      Journal.write(write(value), write(old), { on: this, key: name, from: old, to: value });
    },
  };
}

function storedAccessors({ key, def, find, yes }: Row<any>, kind: Kind): PropertyDescriptor & ThisType<VO> {
  if (find)
    return {
      get() {
        return this.getLink(key, find);
      },
      set(value) {
        this.setLink(key, value);
      },
    };
  if (yes)
    return {
      get() {
        return this.getProperty(key, kind, def ? yes : 3 - yes) === yes;
      },
      set(value) {
        this.setProperty(key, value ? yes : 3 - yes);
      },
    };
  return {
    get() {
      return this.getProperty(key, kind, def);
    },
    set(value) {
      this.setProperty(key, value);
    },
  };
}
