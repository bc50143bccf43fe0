import type { TextStorage } from './Phone';

/** The editor's pages share the browser's storage with the app, and have names of their own in it. */
export const PREFIX = 'phone.';

/** The app's part of the browser's storage. */
export class BrowserStorage implements TextStorage {
  constructor(private readonly storage: Storage = window.localStorage) {}

  getItem(key: string): string | null {
    return this.storage.getItem(PREFIX + key);
  }

  setItem(key: string, text: string): void {
    this.storage.setItem(PREFIX + key, text);
  }

  removeItem(key: string): void {
    this.storage.removeItem(PREFIX + key);
  }

  clear(): void {
    for (const key of this.keys()) this.removeItem(key);
  }

  keys(): string[] {
    const names = Array.from({ length: this.storage.length }, (_none, i) => this.storage.key(i)!);
    return names.filter((name) => name.startsWith(PREFIX)).map((name) => name.slice(PREFIX.length));
  }
}
