import type { JsonMap, Kind, VO } from './VO';

/** One property of a record class: its stored key, how it is read, what it is when absent. */
export interface Row<T> {
  key: string;
  kind: Kind;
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

// A mixin's base takes any arguments.
type Ctor<T> = new (...args: any[]) => T;
type Values<F> = { [K in keyof F]: F[K] extends Row<infer T> ? T : never };

/**
 * A record class with accessors for declared properties:
 * `class BarData extends record(PartData, { offset: num('offset', 0) }) {}`
 */
export function record<B extends Ctor<VO>, F extends Record<string, Row<any>>>(Base: B, rows: F): B & Ctor<Values<F>> {
  const Rec = class extends Base {};
  for (const [name, row] of Object.entries(rows))
    Object.defineProperty(Rec.prototype, name, { configurable: true, ...accessors(row) });
  return Rec as unknown as B & Ctor<Values<F>>;
}

function accessors({ key, kind, def, find, yes }: Row<any>): PropertyDescriptor & ThisType<VO> {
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
