import { PHONE } from '@edit/framework/session/StorageUtil';
import type { TextStorage } from './Phone';

/** Replies that the editor keeps for itself. The app's tools show them. */
const EDITORS = 'urlCache';

/** The app's part of the browser's storage, which the editor's pages use too. */
export class BrowserStorage implements TextStorage {
  constructor(private readonly storage: Storage = window.localStorage) {}

  getItem(key: string): string | null {
    return this.storage.getItem(PHONE + key) ?? (key === EDITORS ? this.storage.getItem(key) : null);
  }

  setItem(key: string, text: string): void {
    this.storage.setItem(PHONE + key, text);
    if (!text) this.leaveEditor(key);
  }

  removeItem(key: string): void {
    this.storage.removeItem(PHONE + key);
    this.leaveEditor(key);
  }

  /** The editor keeps the session that the app has opened it with. It ends with the app's own. */
  private leaveEditor(key: string): void {
    if (key === 'key') this.storage.removeItem(key);
  }

  clear(): void {
    for (const key of this.keys()) this.removeItem(key);
  }

  keys(): string[] {
    const names = Array.from({ length: this.storage.length }, (_none, i) => this.storage.key(i)!);
    return names.filter((name) => name.startsWith(PHONE)).map((name) => name.slice(PHONE.length));
  }
}
