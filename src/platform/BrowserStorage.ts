import { PHONE, StorageUtil } from '@edit/framework/session/StorageUtil';
import type { TextStorage } from './Phone';

/** The app's part of the browser's storage, which the editor's pages use too. */
export class BrowserStorage implements TextStorage {
  /** @param onSignOut the session key goes */
  constructor(private readonly onSignOut: () => void = () => {}) {}

  getItem(key: string): string | null {
    const { REPLIES, local } = StorageUtil;
    // The editor keeps its servers' replies for itself. The app's tools show them.
    return local.getItem(PHONE + key) ?? (key === REPLIES ? local.getItem(key) : null);
  }

  /** In a full storage, the editor's kept replies make room: signing in needs it more. */
  setItem(key: string, text: string): void {
    if (!text) this.leaveEditor(key);
    StorageUtil.keep(PHONE + key, text);
  }

  removeItem(key: string): void {
    this.leaveEditor(key);
    StorageUtil.local.removeItem(PHONE + key);
  }

  takeNewerSession(): boolean {
    return StorageUtil.takeNewerSession();
  }

  /** The editor keeps the session that the app has opened it with. It ends with the app's own. */
  private leaveEditor(key: string): void {
    if (key !== 'key') return;
    StorageUtil.local.removeItem(key);
    if (this.getItem(key)) this.onSignOut();
  }

  clear(): void {
    for (const key of this.keys()) this.removeItem(key);
  }

  keys(): string[] {
    return StorageUtil.names.filter((name) => name.startsWith(PHONE)).map((name) => name.slice(PHONE.length));
  }
}
