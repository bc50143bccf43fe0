import { cloneJson } from '@edit/framework/records/cloneJson';
import { openDatabase, settled } from '@edit/framework/session/openDatabase';

/** Where replies are kept from session to session. */
export interface ReplyStore {
  /** A copy of the caller's own; nothing for an unknown key. */
  get(key: string): Promise<unknown>;
  put(key: string, value: unknown): Promise<void>;
  /** Removes what begins so. */
  clear(prefix: string): Promise<void>;
}

/** For sessions without a page. */
export class MemoryReplyStore implements ReplyStore {
  private readonly values = new Map<string, unknown>();

  async get(key: string): Promise<unknown> {
    return cloneJson(this.values.get(key));
  }

  async put(key: string, value: unknown): Promise<void> {
    this.values.set(key, value);
  }

  async clear(prefix: string): Promise<void> {
    for (const key of Array.from(this.values.keys())) if (key.startsWith(prefix)) this.values.delete(key);
  }
}

/** One table of the browser's database, opened by its first use. */
export class BrowserReplyStore implements ReplyStore {
  private opening: Promise<IDBDatabase> | null = null;

  constructor(
    private readonly database: string,
    private readonly table: string,
  ) {}

  async get(key: string): Promise<unknown> {
    const entry = await settled<{ data: unknown } | undefined>((await this.open('readonly')).get(key));
    return entry?.data;
  }

  async put(key: string, value: unknown): Promise<void> {
    await settled((await this.open('readwrite')).put({ url: key, data: value }));
  }

  async clear(prefix: string): Promise<void> {
    await settled((await this.open('readwrite')).delete(IDBKeyRange.bound(prefix, `${prefix}\uffff`)));
  }

  private async open(mode: IDBTransactionMode): Promise<IDBObjectStore> {
    this.opening ??= openDatabase(this.database, this.table, { keyPath: 'url' });
    return (await this.opening).transaction(this.table, mode).objectStore(this.table);
  }
}
