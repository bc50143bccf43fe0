import { Failures } from '../messages/Failures';

/** The order in which refreshes run: each builds on what those before it have drawn. */
export class RefreshStage {
  static readonly PARTS = 0;
  static readonly RULERS = 1;
  static readonly PANELS = 2;
  /**
   * For what works on the whole plan: it waits until the edit has been painted, and is put off while further edits come.
   * Ask only while something shows the result.
   */
  static readonly LATER = 3;
}

/**
 * Something that has to be shown again after edits. A controller keeps one for each thing it draws, and asks for it as
 * often as it likes:
 *
 *     private readonly parts = new Refresh<PartData>(RefreshStage.PARTS, (parts) => ...);
 *     updateParts(...parts: PartData[]): void { this.parts.ask(...parts); }
 *
 * Inside a command it runs once, for all that was asked, when the outermost command has done its work; elsewhere at
 * once. Undo and redo ask again by themselves.
 */
export class Refresh<T = never> {
  private static open: Requests | null = null;
  private static waiting: Requests | null = null;

  /** @param run draws the targets, or everything when there are none */
  constructor(
    readonly stage: number,
    readonly run: (targets: ReadonlySet<T>) => void,
  ) {}

  /** Without targets, for everything. */
  ask(...targets: T[]): void {
    if (Refresh.open) Refresh.open.add(this, targets);
    else this.run(new Set(targets));
  }

  /** Whether a command is at work, or what it has asked for is being shown. */
  static get inCommand(): boolean {
    return Refresh.open !== null;
  }

  /**
   * For marks that count at once ("the price is stale"): `mark` is called again after each undo and redo of the running
   * command. Pass the same function each time.
   */
  static repeat(mark: () => void): void {
    Refresh.open?.marks.add(mark);
  }

  /** Does synchronous work and answers what it asked for. Once the outermost is done, all of it is served. */
  static collect(work: () => void): Requests {
    const outer = Refresh.open;
    const own = (Refresh.open = new Requests());
    try {
      work();
    } finally {
      Refresh.open = outer;
    }
    if (outer) outer.take(own);
    else Refresh.serve(own);
    return own;
  }

  /** Without a screen nothing is painted, and nothing waits. */
  private static wait(refresh: AnyRefresh, targets: Iterable<unknown>): void {
    const all = new Requests();
    if (Refresh.waiting) all.take(Refresh.waiting);
    all.add(refresh, targets);
    Refresh.waiting = all;
    requestAnimationFrame(() =>
      setTimeout(() => {
        if (Refresh.waiting !== all) return; // another edit has come
        Refresh.waiting = null;
        Refresh.serve(all, true);
      }),
    );
  }

  /** A refresh may ask for others. One that fails is reported, and the edit behind it stands. */
  private static serve(requests: Requests, painted = typeof requestAnimationFrame === 'undefined'): void {
    const pending = (Refresh.open = new Requests());
    pending.take(requests);
    try {
      for (let next = pending.shift(); next; next = pending.shift()) {
        const [refresh, targets] = next;
        if (refresh.stage === RefreshStage.LATER && !painted) {
          Refresh.wait(refresh, targets);
          continue;
        }
        try {
          refresh.run(targets);
        } catch (error) {
          Failures.report(error, '画面刷新失败！');
        }
      }
    } finally {
      Refresh.open = null;
    }
  }
}

// Each refresh knows its own targets.
type AnyRefresh = Refresh<any>;

/** What a command has asked for, each thing once. */
export class Requests {
  readonly marks = new Set<() => void>();
  private readonly refreshes = new Map<AnyRefresh, Set<unknown>>();

  add(refresh: AnyRefresh, targets: Iterable<unknown>): void {
    const more = new Set(targets);
    const known = this.refreshes.get(refresh);
    if (!known || !more.size) this.refreshes.set(refresh, more);
    else if (known.size) for (const target of more) known.add(target);
  }

  take(other: Requests): void {
    for (const [refresh, targets] of other.refreshes) this.add(refresh, targets);
    for (const mark of other.marks) this.marks.add(mark);
  }

  /** Takes off the first refresh of the lowest stage. */
  shift(): [AnyRefresh, Set<unknown>] | undefined {
    let first: [AnyRefresh, Set<unknown>] | undefined;
    for (const entry of this.refreshes) if (!first || entry[0].stage < first[0].stage) first = entry;
    if (first) this.refreshes.delete(first[0]);
    return first;
  }

  /** Asks for everything again. */
  repeat(): void {
    for (const mark of this.marks) mark();
    for (const [refresh, targets] of this.refreshes) refresh.ask(...targets);
  }
}
