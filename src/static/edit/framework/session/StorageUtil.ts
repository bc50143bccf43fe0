import { NoInstance } from '../core/NoInstance';

/** Texts by key. */
export type TextStore = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'>;

const texts = new Map<string, string>();

/** For sessions without a page. */
const memory: TextStore = {
  getItem: (key) => texts.get(key) ?? null,
  setItem: (key, text) => void texts.set(key, text),
  removeItem: (key) => void texts.delete(key),
  clear: () => texts.clear(),
};

/** Keeps texts from session to session. */
export class StorageUtil extends NoInstance {
  /** The phone's own storage, when the page runs inside the phone app. */
  static phone: Pick<TextStore, 'getItem' | 'setItem'> | null = null;

  /** The storage of the page. */
  static get local(): TextStore {
    return typeof window === 'undefined' ? memory : window.localStorage;
  }

  static read(key: string): string | null {
    return (StorageUtil.phone ?? StorageUtil.local).getItem(key);
  }

  static write(key: string, text: string): void {
    (StorageUtil.phone ?? StorageUtil.local).setItem(key, text);
  }
}
