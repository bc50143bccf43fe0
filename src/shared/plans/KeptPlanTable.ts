import { Logger } from '@edit/framework/messages/Logger';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { openDatabase, settled } from '@edit/framework/session/openDatabase';

/** A plan of which the server doesn't have everything, as this device keeps it. */
export interface KeptPlan {
  readonly id: string;
  /** Store and member, see `LocalPlanUtil.owner`. */
  readonly owner: string;
  /** In ms. */
  readonly time: number;
  /** The user wants it kept. Others were open and unsaved when their page went away. */
  readonly isWanted: boolean;
  /**
   * The plan file, what lists show of it, and as `record` what the server says of it: its id, order, customer, photos. Also
   * what is `unanswered`, so that one plan never becomes two.
   */
  readonly file: JsonMap;
}

/** The id of the plan on this device: what the user has kept of it and what was drawn since have the same one. */
export const localIdOf = ({ file, id }: KeptPlan): string => String(file.localId || id);

/** The plan's id on the server; empty for one that only this device has. */
export const storedIdOf = ({ file }: KeptPlan): string => String(parseMap(file.record)?.id ?? '');

export interface KeptPlanTable {
  all(): Promise<readonly KeptPlan[]>;
  /** @param outdated goes at the same moment */
  put(plan: KeptPlan, outdated?: string): Promise<void>;
  delete(id: string): Promise<void>;
}

/** For sessions without a page. */
export class MemoryPlanTable implements KeptPlanTable {
  private readonly plans = new Map<string, KeptPlan>();

  async all(): Promise<readonly KeptPlan[]> {
    return [...this.plans.values()];
  }

  async put(plan: KeptPlan, outdated = ''): Promise<void> {
    this.plans.set(plan.id, plan).delete(outdated);
  }

  async delete(id: string): Promise<void> {
    this.plans.delete(id);
  }
}

/** In the browser's database, where clearing the page's storage leaves the plans alone. */
export class BrowserPlanTable implements KeptPlanTable {
  private database: IDBDatabase | null = null;

  async all(): Promise<readonly KeptPlan[]> {
    try {
      await this.open();
    } catch (error) {
      Logger.log(error); // what the browser refuses holds no plans
      return [];
    }
    return settled<KeptPlan[]>(this.store('readonly').getAll());
  }

  /** Once the database is open, the plan is on its way when this returns: the page may be about to go. */
  put(plan: KeptPlan, outdated = ''): Promise<void> {
    return this.write((store) => {
      store.put(plan);
      store.delete(outdated);
    });
  }

  delete(id: string): Promise<void> {
    return this.write((store) => store.delete(id));
  }

  private async write(change: (store: IDBObjectStore) => void): Promise<void> {
    if (!this.database) await this.open();
    const store = this.store('readwrite');
    const { transaction } = store;
    await new Promise<void>((resolve, reject) => {
      transaction.oncomplete = () => resolve();
      transaction.onabort = () => reject(transaction.error ?? new Error('the plan was not kept'));
      change(store);
      transaction.commit?.();
    });
  }

  private async open(): Promise<void> {
    if (this.database) return;
    const database = await openDatabase('plans', 'kept', { keyPath: 'id' });
    database.onclose = () => (this.database = null);
    this.database = database;
  }

  private store(mode: IDBTransactionMode): IDBObjectStore {
    return this.database!.transaction('kept', mode).objectStore('kept');
  }
}
