import type { Component } from 'vue';

type Load = () => Promise<{ default: Component }>;
type Call = (...values: never[]) => unknown;

/** Operations that return something, and values that are kept: the panel isn't only told. */
type Asked<P> = {
  [K in keyof P]: P[K] extends (...values: never[]) => infer Answer ? ([Answer] extends [void] ? never : K) : K;
}[keyof P];

type Operation<P> = { [K in keyof P]: P[K] extends Call ? K : never }[keyof P];

interface Opened<P> {
  readonly load: Load;
  /** Operations that open it, beside `setVisible(true)`. */
  readonly opens?: readonly Operation<P>[];
  /** Operations that only fetch it, without the user waiting. */
  readonly readies?: readonly Operation<P>[];
}

/**
 * A panel that is loaded when it is first opened. If it is also asked something, `answers` says what it returns until
 * then, and the compiler wants them complete.
 */
export type Late<P> = [Asked<P>] extends [never]
  ? Load | Opened<P>
  : Opened<P> & { readonly answers: Pick<P, Asked<P>> };

/**
 * Stands in for a panel until its component is loaded, and passes everything on from then. Until then it keeps the last
 * call of each operation, and repeats them to the component.
 */
export class LatePanel {
  /** What controllers know as the panel. */
  readonly panel: object;
  readonly load: Load;
  private view: object | null = null;
  private readonly told = new Map<string, (view: object) => void>();

  /** @param open is called when the panel is wanted before it is loaded, and told whether the user waits for it */
  constructor(
    late: Load | { load: Load; opens?: readonly string[]; readies?: readonly string[]; answers?: object },
    open: (isAwaited: boolean) => void,
  ) {
    const { load, opens = [], readies = [], answers = {} } = typeof late === 'function' ? { load: late } : late;
    this.load = load;
    const known: Record<string, unknown> = { ...answers };
    this.panel = new Proxy(known, {
      get: (_known, name) => {
        if (this.view) return Reflect.get(this.view, name) as unknown;
        if (typeof name === 'symbol' || name === 'then') return undefined; // it is no promise
        if (name in known) return known[name];
        return (...values: unknown[]) => {
          this.note(name, (view) => (Reflect.get(view, name) as (...all: unknown[]) => void)(...values));
          const isOpened = name === 'setVisible' ? Boolean(values[0]) : opens.includes(name);
          if (isOpened || readies.includes(name)) open(isOpened);
        };
      },
      set: (_known, name, value) => {
        if (this.view) return Reflect.set(this.view, name, value);
        known[name as string] = value;
        this.note(name as string, (view) => void Reflect.set(view, name, value));
        return true;
      },
    });
  }

  get isThere(): boolean {
    return this.view !== null;
  }

  /** To be called when the component is loaded. */
  arrive(view: object): void {
    this.view = view;
    for (const tell of this.told.values()) tell(view);
    this.told.clear();
  }

  private note(name: string, tell: (view: object) => void): void {
    this.told.delete(name); // keeps the order of the last calls
    this.told.set(name, tell);
  }
}
