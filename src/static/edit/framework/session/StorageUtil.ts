import { NoInstance } from '../core/NoInstance';
import { Logger } from '../messages/Logger';

/** Texts by key. */
export type TextStore = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'>;

const texts = new Map<string, string>();

/** For sessions without a page, and for browsers that refuse theirs. */
const memory: TextStore = {
  getItem: (key) => texts.get(key) ?? null,
  setItem: (key, text) => void texts.set(key, text),
  removeItem: (key) => void texts.delete(key),
  clear: () => texts.clear(),
};

/** Names of what the phone app stores begin so, when it runs in the browser of the editor. */
export const PHONE = 'phone.';

/** Keeps texts from session to session. */
export class StorageUtil extends NoInstance {
  /** The phone's own storage, when the page runs inside the phone app. */
  static phone: Pick<TextStore, 'getItem' | 'setItem'> | null = null;

  /** The storage of the page. */
  static get local(): TextStore {
    try {
      return typeof window === 'undefined' ? memory : (window.localStorage ?? memory);
    } catch {
      return memory; // refused: what is stored lasts as long as the page
    }
  }

  /** Stores in the page's storage what a session can do without, if there is room. */
  static keep(key: string, text: string): void {
    try {
      StorageUtil.local.setItem(key, text);
    } catch (error) {
      Logger.log(error);
    }
  }

  /** Empties the page's storage. The phone app keeps its own texts in the same browser, and they stay. */
  static clear(): void {
    const { local } = StorageUtil;
    const texts = Object.entries({ ...local }).filter(([key]) => key.startsWith(PHONE));
    local.clear();
    for (const [key, text] of texts) local.setItem(key, String(text));
  }

  static read(key: string): string | null {
    return (StorageUtil.phone ?? StorageUtil.local).getItem(key);
  }

  static write(key: string, text: string): void {
    (StorageUtil.phone ?? StorageUtil.local).setItem(key, text);
  }
}
