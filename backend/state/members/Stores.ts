import type { Catalog } from '../../Catalog';
import type { DemoRecord } from '../../demo/DemoStore';
import type { Db } from '../Db';
import type { Member } from './Members';

const LAST_DEMO_ID = 500;

/** The main store, the dealers below it, and the stores that have joined since. */
export class Stores {
  constructor(
    private readonly db: Db,
    private readonly catalog: Catalog,
  ) {}

  /** Keeps the ids below for the stores that come with the demo. */
  stock(): void {
    this.db.startIDs('store', LAST_DEMO_ID);
  }

  all(): readonly DemoRecord[] {
    const joined = this.db.all<{ store_id: number; record: string }>('SELECT * FROM store ORDER BY store_id');
    return [
      ...this.catalog.tables.dealers,
      ...joined.map(({ store_id, record }) => ({ ...(JSON.parse(record) as object), store_id: String(store_id) })),
    ];
  }

  find(id: string): DemoRecord | undefined {
    return this.all().find(({ store_id }) => store_id === id);
  }

  name(id: string): string {
    return String(this.find(id)?.store_name ?? '');
  }

  /** The main store also sees the dealers below it. */
  visibleTo(member: Member): readonly DemoRecord[] {
    const isMain = member.store_id === this.catalog.tables.store.store_id;
    return isMain ? this.all() : this.all().filter(({ store_id }) => store_id === member.store_id);
  }
}
