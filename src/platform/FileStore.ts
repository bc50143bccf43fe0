/** Contents by path, in one step for several paths. */
export interface FileStore {
  get(path: string): Promise<Blob | undefined>;
  paths(): Promise<string[]>;
  /** Writes all or nothing; null removes. */
  write(changes: ReadonlyMap<string, Blob | null>): Promise<void>;
}

export class MemoryFileStore implements FileStore {
  readonly files = new Map<string, Blob>();

  async get(path: string): Promise<Blob | undefined> {
    return this.files.get(path);
  }

  async paths(): Promise<string[]> {
    return [...this.files.keys()];
  }

  async write(changes: ReadonlyMap<string, Blob | null>): Promise<void> {
    for (const [path, content] of changes) {
      if (content) this.files.set(path, content);
      else this.files.delete(path);
    }
  }
}

const wait = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error ?? new Error('IndexedDB'));
  });

export class BrowserFileStore implements FileStore {
  private opened: Promise<IDBDatabase> | null = null;

  async get(path: string): Promise<Blob | undefined> {
    return wait<Blob | undefined>((await this.store('readonly')).get(path));
  }

  async paths(): Promise<string[]> {
    return (await wait((await this.store('readonly')).getAllKeys())) as string[];
  }

  async write(changes: ReadonlyMap<string, Blob | null>): Promise<void> {
    const store = await this.store('readwrite');
    for (const [path, content] of changes) {
      if (content) store.put(content, path);
      else store.delete(path);
    }
    await new Promise<void>((resolve, reject) => {
      store.transaction.oncomplete = () => resolve();
      store.transaction.onabort = () => reject(store.transaction.error ?? new Error('存储空间不足'));
    });
  }

  private async store(mode: IDBTransactionMode): Promise<IDBObjectStore> {
    this.opened ??= this.open().catch((error: unknown) => {
      this.opened = null; // the next one tries again
      throw error;
    });
    return (await this.opened).transaction('files', mode).objectStore('files');
  }

  private async open(): Promise<IDBDatabase> {
    const request = indexedDB.open('phoneFiles', 1);
    request.onupgradeneeded = () => void request.result.createObjectStore('files');
    return wait(request);
  }
}
