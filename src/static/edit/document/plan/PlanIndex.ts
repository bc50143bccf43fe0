import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { SerialData } from '../graph/SerialData';
import type { ProjectData } from './ProjectData';

/** Records that hold one id under one link, with their places in the plan's order. */
interface Bucket<T> {
  ranks: Map<T, number>;
  sorted: readonly T[] | null;
}

interface Place {
  rank: number;
  /** By link, the ids the record is filed under. */
  ids: (readonly string[])[];
}

const NONE: readonly never[] = [];

const inOrder = <T>(ranked: [T, number][]): readonly T[] =>
  ranked.sort(([, a], [, b]) => a - b).map(([record]) => record);

/**
 * One of the plan's maps: records by id, and indexes by the links they hold. Registering, removing and re-linking keep
 * the indexes right, undo and redo included, and a lookup gives what a scan in the plan's order would give.
 */
export class PlanIndex<T extends SerialData> extends KeyedCollection<T> {
  /** Grows with every write to the map or to a record in it. */
  revision = 0;
  /** Records written since `PlanChanges` last looked, also those that are gone. */
  readonly recent = new Set<T>();
  private readonly places = new Map<T, Place>();
  private readonly buckets: Map<string, Bucket<T>>[];

  /** @param links stored keys to index, such as "parentID" or "code" */
  constructor(
    readonly plan: ProjectData,
    private readonly links: readonly string[],
  ) {
    super();
    this.buckets = links.map(() => new Map());
  }

  /** The records whose link names the id, or one of them, in the plan's order. */
  find(link: string, ...ids: string[]): readonly T[] {
    const buckets = this.buckets[this.links.indexOf(link)]!;
    const found = ids.map((id) => buckets.get(id)).filter((bucket) => bucket !== undefined);
    if (found.length > 1) return inOrder(found.flatMap((bucket) => [...bucket.ranks]));
    const bucket = found[0];
    return bucket ? (bucket.sorted ??= inOrder([...bucket.ranks])) : NONE;
  }

  protected override put(key: string, item?: { value: T; rank: number }): void {
    this.revision++;
    const old = this.get(key);
    super.put(key, item);
    if (old) this.recent.add(old);
    if (item) this.recent.add(item.value);
    if (old && old !== item?.value) this.leave(old);
    if (item) this.enter(item.value, item.rank);
  }

  /** After a write to a record: files it anew when that changed its links, or the one named. */
  update(record: T, link?: string): void {
    this.revision++;
    this.recent.add(record);
    if (link !== undefined && !this.links.includes(link)) return;
    const place = this.places.get(record);
    if (!place) return;
    this.links.forEach((name, i) => {
      if (link !== undefined && link !== name) return;
      this.drop(record, i, place.ids[i]!);
      place.ids[i] = record.idsOf(name);
      this.file(record, i, place);
    });
  }

  private enter(record: T, rank: number): void {
    if (this.places.has(record)) return;
    const place: Place = { rank, ids: this.links.map((link) => record.idsOf(link)) };
    this.places.set(record, place);
    this.links.forEach((_link, i) => this.file(record, i, place));
    record.home = this as unknown as PlanIndex<SerialData>;
  }

  private leave(record: T): void {
    this.places.get(record)?.ids.forEach((ids, i) => this.drop(record, i, ids));
    this.places.delete(record);
    if ((record.home as unknown) === this) record.home = undefined;
  }

  private file(record: T, link: number, { rank, ids }: Place): void {
    const buckets = this.buckets[link]!;
    for (const id of ids[link]!) {
      let bucket = buckets.get(id);
      if (!bucket) buckets.set(id, (bucket = { ranks: new Map(), sorted: null }));
      bucket.ranks.set(record, rank);
      bucket.sorted = null;
    }
  }

  private drop(record: T, link: number, ids: readonly string[]): void {
    const buckets = this.buckets[link]!;
    for (const id of ids) {
      const bucket = buckets.get(id);
      if (!bucket?.ranks.delete(record)) continue;
      bucket.sorted = null;
      if (!bucket.ranks.size) buckets.delete(id);
    }
  }
}
