/** Some browsers never answer for a database that they can't open. In ms. */
const PATIENCE = 2000;

/** Sessions without a page have none. A browser that refuses its databases does so as soon as somebody asks for them. */
export const HAS_DATABASES = 'indexedDB' in globalThis;

/** Opens a database of the browser that has one table, which is made at the first time. */
export function openDatabase(
  name: string,
  table: string,
  options: IDBObjectStoreParameters,
  index?: string,
): Promise<IDBDatabase> {
  const opening = indexedDB.open(name, 1);
  opening.onupgradeneeded = () => {
    const store = opening.result.createObjectStore(table, options);
    if (index) store.createIndex(index, index);
  };
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`database ${name} doesn't open`)), PATIENCE);
    settled(opening)
      .then(resolve, reject)
      .finally(() => clearTimeout(timer));
  });
}

export function settled<T>(request: IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error as Error);
  });
}
