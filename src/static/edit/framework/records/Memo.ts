/**
 * What a lookup has found, remembered while nothing changes:
 *
 *     private static readonly found = new Memo<PartData, readonly PartData[]>();
 *     static childrenOf(part: PartData) { return found.get(part, () => …); }
 *
 * Drawing a plan asks the same many times over. Outside `Memo.within` every lookup is made anew.
 */
export class Memo<K, V> {
  private static open: Set<Memo<any, any>> | null = null; // each knows its own types

  private readonly known = new Map<K, V>();

  /** Lets synchronous work that leaves the plan as it is find everything only once. */
  static within<T>(work: () => T): T {
    if (Memo.open) return work();
    const used = (Memo.open = new Set());
    try {
      return work();
    } finally {
      Memo.open = null;
      for (const memo of used) memo.known.clear();
    }
  }

  get(key: K, find: () => V): V {
    if (!Memo.open) return find();
    const { known } = this;
    let value = known.get(key);
    if (value === undefined && !known.has(key)) {
      value = find();
      if (!known.size) Memo.open.add(this);
      known.set(key, value);
    }
    return value as V;
  }
}
