import { NoInstance } from '../core/NoInstance';
import { parseMap } from '../records/VO';
import type { FontSizes } from './DWConfig';
import { StorageUtil } from './StorageUtil';

/** The user's preferences as they are stored; any may be missing or of another type. */
export interface StoredSettings {
  data: {
    fonts?: Partial<FontSizes>;
    [name: string]: unknown;
  };
}

/** Objects kept as JSON text in the page's storage. */
export class LocalSettingsStore extends NoInstance {
  /** What is stored, else a new object, stored at once. A text that can't be read counts as none. */
  static getLocal(key: string): StoredSettings {
    const text = StorageUtil.local.getItem(key);
    const stored = parseMap(text);
    if (stored) return { ...stored, data: parseMap(stored.data) ?? { fonts: {} } };
    const fresh: StoredSettings = { data: { fonts: {} } };
    StorageUtil.keep(key, JSON.stringify(fresh));
    return fresh;
  }

  /** Throws when the storage is full or closed; the caller tells the user. */
  static flush(key: string, settings: StoredSettings): void {
    StorageUtil.local.setItem(key, JSON.stringify(settings));
  }
}
