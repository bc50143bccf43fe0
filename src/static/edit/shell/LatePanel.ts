import type { Component } from 'vue';

type Load = () => Promise<{ default: Component }>;
type Call = (...values: never[]) => unknown;

/** What a panel answers or keeps, in place of just being told something. */
type Asked<P> = {
  [K in keyof P]: P[K] extends (...values: never[]) => infer Answer ? ([Answer] extends [void] ? never : K) : K;
}[keyof P];

type Operation<P> = { [K in keyof P]: P[K] extends Call ? K : never }[keyof P];

interface Opened<P> {
  readonly load: Load;
  /** Operations that open it, beside `setVisible(true)`. */
  readonly opens?: readonly Operation<P>[];
  /** Operations that only fetch it: nobody waits for it yet. */
  readonly readies?: readonly Operation<P>[];
}

/**
 * A panel that is loaded when it is first opened. One that is also asked something says what it answers before: the
 * compiler wants these `answers` complete.
 */
export type Late<P> = [Asked<P>] extends [never]
  ? Load | Opened<P>
  : Opened<P> & { readonly answers: Pick<P, Asked<P>> };

/**
 * Stands in for a panel until its component has come, and passes everything on from then. It keeps the last word of each
 * kind that the panel is told meanwhile, so that it opens as it was meant to.
 */
export class LatePanel {
  /** What controllers know as the panel. */
  readonly panel: object;
  readonly load: Load;
  private view: object | null = null;
  private readonly told = new Map<string, (view: object) => void>();

  /** @param open is called whenever the panel is wanted and hasn't come yet, and told whether the user waits for it */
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

  /** The component is there. */
  arrive(view: object): void {
    this.view = view;
    for (const tell of this.told.values()) tell(view);
    this.told.clear();
  }

  private note(name: string, tell: (view: object) => void): void {
    this.told.delete(name); // the last word comes last
    this.told.set(name, tell);
  }
}
