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

/** Prefix of the phone app's texts when it runs in the browser of the editor. */
export const PHONE = 'phone.';

/** The account that is signed in, and its rights. Each window keeps its own: another one may use another account. */
const ACCOUNT = ['key', 'store_id', 'clerk_id', 'is_clerk', 'is_f_order', 'erpHost', 'comHost', 'distribution_id'];
const isAccount = (key: string): boolean => ACCOUNT.includes(key.replace(PHONE, ''));

/** Names of what the window itself keeps, over reloads too: its account, and what a full storage had no room for. */
const SPARE = 'spare.';
/** Whether the text may be changed for all windows: signing out here leaves the account of another window alone. */
const isOwn = (key: string): boolean =>
  !isAccount(key) || [null, page.getItem(key)].includes(storageOf('localStorage').getItem(key));

const page: TextStore = {
  getItem: (key) => storageOf('sessionStorage').getItem(SPARE + key) ?? storageOf('localStorage').getItem(key),
  setItem(key, text) {
    if (text || isOwn(key)) storageOf('localStorage').setItem(key, text);
    if (isAccount(key)) storageOf('sessionStorage').setItem(SPARE + key, text);
    else storageOf('sessionStorage').removeItem(SPARE + key);
  },
  removeItem(key) {
    if (!isOwn(key)) return page.setItem(key, '');
    storageOf('localStorage').removeItem(key);
    storageOf('sessionStorage').removeItem(SPARE + key);
  },
  clear() {
    storageOf('localStorage').clear();
    storageOf('sessionStorage').clear();
  },
};

const OWN_PLAN = 'ownPlan';

/** Keeps texts from session to session. */
export class StorageUtil extends NoInstance {
  /** Replies that can be asked for again: in a full storage they make room. */
  static readonly REPLIES = 'urlCache';

  /** Plans that earlier versions have kept there. */
  static readonly PLANS = 'local';

  /** Prefix of what was typed into a form that is still open, or was when its page went away. */
  static readonly DRAFT = 'draft ';

  /** Prefix of photos on their way to an order. */
  static readonly PHOTO = 'photo ';

  /** How the page says something to its user. */
  static tell: (text: string) => void = () => {};
  private static isFull = false;

  /** The phone's own storage, when the page runs inside the phone app. */
  static phone: Pick<TextStore, 'getItem' | 'setItem'> | null = null;

  /** The storage of the page. Writing to a full one throws: use `keep` for what a session needs. */
  static get local(): TextStore {
    return page;
  }

  /** The `localId` of the plan that this window drew on last, also after its browser has ended and opens it again. */
  static get ownPlan(): string | null {
    return storageOf('sessionStorage').getItem(OWN_PLAN);
  }

  static set ownPlan(id: string) {
    try {
      storageOf('sessionStorage').setItem(OWN_PLAN, id);
    } catch (error) {
      Logger.log(error); // without room, the plan isn't the first to be offered
    }
  }

  /** Keeps the window to the account that is signed in now. Signing out in another window ends it here, too. */
  static keepAccount(): void {
    const [local, own] = [storageOf('localStorage'), storageOf('sessionStorage')];
    for (const prefix of ['', PHONE]) {
      if (own.getItem(`${SPARE}${prefix}key`) !== null || !local.getItem(`${prefix}key`)) continue;
      for (const name of ACCOUNT) own.setItem(SPARE + prefix + name, local.getItem(prefix + name) ?? '');
    }
    window.addEventListener('storage', ({ key, newValue, oldValue }) => {
      const isKey = key === 'key' || key === `${PHONE}key`;
      if (isKey && !newValue && oldValue === own.getItem(SPARE + key)) own.setItem(SPARE + key, '');
    });
  }

  /** Gives the window's account a new session, and stores all that belongs to it for windows that are opened next. */
  static renewAccount(key: string): void {
    for (const name of ACCOUNT) {
      const text = name === 'key' ? key : page.getItem(name);
      if (text) StorageUtil.keep(name, text);
    }
  }

  /** Takes over a newer session of the phone app's account from another window. @returns whether there was one */
  static takeNewerSession(): boolean {
    const [local, own] = [storageOf('localStorage'), storageOf('sessionStorage')];
    const isSame = (name: string): boolean => local.getItem(PHONE + name) === page.getItem(PHONE + name);
    const isKnown = Boolean(local.getItem(`${PHONE}key`) && local.getItem(`${PHONE}clerk_id`));
    if (!isKnown || isSame('key') || !isSame('store_id') || !isSame('clerk_id')) return false;
    for (const name of ACCOUNT) own.setItem(SPARE + PHONE + name, local.getItem(PHONE + name) ?? '');
    return true;
  }

  /** The session that was opened last, in any window; inside the phone app, the phone's own. */
  static get lastSignIn(): { readonly key: string | null; readonly store_id: string | null } {
    const store = StorageUtil.phone ?? storageOf('localStorage');
    return { key: store.getItem('key'), store_id: store.getItem('store_id') };
  }

  /** Stores what a session needs. Where there is no room, it lasts as long as the window. */
  static keep(key: string, text: string): void {
    for (const store of [
      () => page.setItem(key, text),
      () => {
        storageOf('localStorage').removeItem(StorageUtil.REPLIES);
        page.setItem(key, text);
      },
      () => {
        StorageUtil.missRoom(key);
        storageOf('sessionStorage').setItem(SPARE + key, text);
      },
    ])
      try {
        return store();
      } catch (error) {
        Logger.log(error);
      }
  }

  /** Tells the user once that typed texts have no backup and should be sent soon. */
  private static missRoom(key: string): void {
    if (StorageUtil.isFull || !StorageUtil.isWork(key.replace(PHONE, ''))) return;
    StorageUtil.isFull = true;
    StorageUtil.tell('浏览器存储空间不足，填写的内容没有备份，请及时提交！');
  }

  /** Names of all that the page has stored. */
  static get names(): string[] {
    const [local, own] = (['localStorage', 'sessionStorage'] as const).map((name) => {
      const store = storageOf(name);
      return store === memory ? [...texts.keys()] : Object.keys({ ...store });
    });
    const spares = own!.filter((name) => name.startsWith(SPARE)).map((name) => name.slice(SPARE.length));
    return [...new Set([...local!, ...spares])];
  }

  /** Whether the text was drawn or typed and may have no other place yet: clearing the storage keeps it. */
  static isWork(name: string): boolean {
    const { DRAFT, PHOTO, PLANS } = StorageUtil;
    return name === PLANS || [DRAFT, PHOTO].some((kind) => name.startsWith(kind));
  }

  /** Empties the page's storage. The phone app keeps its own texts in the same browser, and they stay; so does work. */
  static clear(): void {
    const { local } = StorageUtil;
    const names = StorageUtil.names.filter((name) => name.startsWith(PHONE) || StorageUtil.isWork(name));
    const kept = names.map((key) => [key, local.getItem(key)] as const);
    local.clear();
    for (const [key, text] of kept) if (text !== null) StorageUtil.keep(key, text);
  }

  static read(key: string): string | null {
    return (StorageUtil.phone ?? StorageUtil.local).getItem(key);
  }

  static write(key: string, text: string): void {
    (StorageUtil.phone ?? StorageUtil.local).setItem(key, text);
  }
}
