/** Wants to know of writes to its fields. */
interface Noted {
  written(field: string): void;
}

interface Step {
  forth(): void;
  back(): void;
}

/**
 * What a command writes into records and collections, each step with its way back. Undo and redo play it, and work
 * that fails half-way is put back by it.
 */
export class Journal {
  private static open: Journal | null = null;
  private readonly steps: Step[] = [];

  /** The one way to change what undo has to restore. Outside a recording it just writes. */
  static write(forth: () => void, back: () => void): void {
    Journal.open?.steps.push({ forth, back }); // first: a write that fails half-way is put back too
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
    Journal.write(write(value), write(old));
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
    for (let i = this.steps.length; i--;) Journal.write(this.steps[i]!.back, this.steps[i]!.forth);
  }

  redo(): void {
    for (const { forth, back } of this.steps) Journal.write(forth, back);
  }
}
