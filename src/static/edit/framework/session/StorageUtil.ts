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

const storageOf = (name: 'localStorage' | 'sessionStorage'): TextStore => {
  try {
    return typeof window === 'undefined' ? memory : (window[name] ?? memory);
  } catch {
    return memory; // refused: what is stored lasts as long as the page
  }
};

/** Names of what a full storage had no room for: the window keeps it, over reloads too. */
const SPARE = 'spare.';
const page: TextStore = {
  getItem: (key) => storageOf('sessionStorage').getItem(SPARE + key) ?? storageOf('localStorage').getItem(key),
  setItem(key, text) {
    storageOf('localStorage').setItem(key, text);
    storageOf('sessionStorage').removeItem(SPARE + key);
  },
  removeItem(key) {
    storageOf('localStorage').removeItem(key);
    storageOf('sessionStorage').removeItem(SPARE + key);
  },
  clear() {
    storageOf('localStorage').clear();
    storageOf('sessionStorage').clear();
  },
};

/** Names of what the phone app stores begin so, when it runs in the browser of the editor. */
export const PHONE = 'phone.';

/** Keeps texts from session to session. */
export class StorageUtil extends NoInstance {
  /** Replies that can be asked for again: in a full storage they make room. */
  static readonly REPLIES = 'urlCache';

  /** The phone's own storage, when the page runs inside the phone app. */
  static phone: Pick<TextStore, 'getItem' | 'setItem'> | null = null;

  /** The storage of the page. Writing to a full one throws: use `keep` for what a session needs. */
  static get local(): TextStore {
    return page;
  }

  /** Stores what a session needs. Where there is no room, it lasts as long as the window. */
  static keep(key: string, text: string): void {
    for (const store of [
      () => page.setItem(key, text),
      () => {
        storageOf('localStorage').removeItem(StorageUtil.REPLIES);
        page.setItem(key, text);
      },
      () => storageOf('sessionStorage').setItem(SPARE + key, text),
    ])
      try {
        return store();
      } catch (error) {
        Logger.log(error);
      }
  }

  /** Names of all that the page has stored. */
  static get names(): string[] {
    const spares = Object.keys({ ...storageOf('sessionStorage') }).filter((name) => name.startsWith(SPARE));
    return [
      ...new Set([...Object.keys({ ...storageOf('localStorage') }), ...spares.map((name) => name.slice(SPARE.length))]),
    ];
  }

  /** Empties the page's storage. The phone app keeps its own texts in the same browser, and they stay. */
  static clear(): void {
    const { local } = StorageUtil;
    const kept = StorageUtil.names.filter((key) => key.startsWith(PHONE)).map((key) => [key, local.getItem(key)!]);
    local.clear();
    for (const [key, text] of kept) StorageUtil.keep(key!, text!);
  }

  static read(key: string): string | null {
    return (StorageUtil.phone ?? StorageUtil.local).getItem(key);
  }

  static write(key: string, text: string): void {
    (StorageUtil.phone ?? StorageUtil.local).setItem(key, text);
  }
}
