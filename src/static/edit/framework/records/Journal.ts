/** Wants to know of writes to its fields. */
interface Noted {
  written(field: string): void;
}

/** What a step writes: where, and what stood there before. */
export interface Write {
  readonly on: object;
  readonly key: string;
  readonly from: unknown;
  readonly to: unknown;
}

interface Step {
  forth(): void;
  back(): void;
  readonly write: Write | null;
}

/** Lists and maps of the same content are one value; of records only the very same. */
function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false;
  const kind = Object.getPrototypeOf(a) as object | null;
  if (kind !== Object.getPrototypeOf(b) || (kind !== Array.prototype && kind !== Object.prototype)) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length &&
    keys.every((key) => isSame((a as Record<string, unknown>)[key], (b as Record<string, unknown>)[key]))
  );
}

/**
 * What a command writes into records and collections, each step with its way back. Undo and redo play it, and work
 * that fails half-way is put back by it.
 */
export class Journal {
  private static open: Journal | null = null;
  private readonly steps: Step[] = [];

  /**
   * The one way to change what undo has to restore. Outside a recording it just writes.
   * @param write null for what no file holds, or what follows from other writes
   */
  static write(forth: () => void, back: () => void, write: Write | null): void {
    Journal.open?.steps.push({ forth, back, write }); // first: a write that fails half-way is put back too
    forth();
  }

  /** Sets a field that no record stores but that belongs to an edit. */
  static assign<T extends object, K extends keyof T>(target: T, field: K, value: T[K]): void {
    const old = target[field];
    if (old === value) return;
    const write = (to: T[K]) => (): void => {
      target[field] = to;
      (target as Partial<Noted>).written?.(String(field));
    };
    Journal.write(write(value), write(old), { on: target, key: String(field), from: old, to: value });
  }

  /** Does what undo must not take back, such as adding a line to a log. */
  static aside(work: () => void): void {
    const outer = Journal.open;
    Journal.open = null;
    try {
      work();
    } finally {
      Journal.open = outer;
    }
  }

  /** Records synchronous work. When it fails, all is as before and the error goes on to the caller. */
  static record(work: () => void): Journal {
    const outer = Journal.open;
    const own = (Journal.open = new Journal());
    try {
      work();
    } catch (error) {
      Journal.open = null;
      own.undo();
      throw error;
    } finally {
      Journal.open = outer;
    }
    if (outer) for (const step of own.steps) outer.steps.push(step);
    return own;
  }

  // Playing back is writing: a composite that undoes one of its own commands keeps a true record.
  undo(): void {
    for (let i = this.steps.length; i--;) {
      const { back, forth, write } = this.steps[i]!;
      Journal.write(back, forth, write && { ...write, from: write.to, to: write.from });
    }
  }

  redo(): void {
    for (const { forth, back, write } of this.steps) Journal.write(forth, back, write);
  }

  /** What the work that is being recorded has made different so far: the first value of each place beside its last. */
  static get changes(): readonly Write[] {
    const found = new Map<object, Map<string, Write>>();
    for (const { write } of Journal.open?.steps ?? []) {
      if (!write) continue;
      const { on, key, to } = write;
      let known = found.get(on);
      if (!known) found.set(on, (known = new Map()));
      known.set(key, { on, key, from: (known.get(key) ?? write).from, to });
    }
    return [...found.values()].flatMap((known) => [...known.values()].filter(({ from, to }) => !isSame(from, to)));
  }
}
