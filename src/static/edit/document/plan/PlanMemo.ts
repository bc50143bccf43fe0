import type { SerialData } from '../graph/SerialData';
import type { ProjectData } from './ProjectData';

/**
 * What was found out about the records of a plan, kept while it holds:
 *
 *     const barsOn = new PlanMemo('structure', (edge: EdgeData) => …);
 *     for (const bar of barsOn.get(edge)) …
 *
 * Answers about the structure say what belongs to what, and what lies where in which order. They hold until a part,
 * edge or area is written, entered or removed; moving corners doesn't end them, so that dragging and typing sizes are
 * fast. Answers about places hold until anything of the design is written. Answers that depend on the catalog don't
 * belong here: it may come later.
 */
export class PlanMemo<K extends SerialData, V> {
  private readonly known = new Map<K, V>();
  private plan: ProjectData | undefined;
  private time = -1;

  constructor(
    private readonly about: 'structure' | 'places',
    private readonly find: (record: K) => V,
  ) {}

  /** Records outside a plan are looked up anew each time. The answer is shared: nobody changes it. */
  get(record: K): V {
    const plan = record.home?.plan;
    if (!plan) return this.find(record);
    const { changes } = plan;
    const time = this.about === 'places' ? changes.places : changes.structure;
    if (time !== this.time || plan !== this.plan) {
      this.known.clear();
      this.plan = plan;
      this.time = time;
    }
    let value = this.known.get(record);
    if (value === undefined && !this.known.has(record)) {
      value = this.find(record);
      this.known.set(record, value);
    }
    return value as V;
  }
}
