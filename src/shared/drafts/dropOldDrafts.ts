import { parseMap } from '@edit/framework/records/VO';
import { PHONE, StorageUtil } from '@edit/framework/session/StorageUtil';

/** In ms. Most forms are filled in anew by then, and they hold names and telephones of customers. */
const LIFE = 30 * 24 * 3600_000;

/**
 * Drops the drafts of all users that are older than a month. A draft gets its time at the first start after it was
 * written last. Signing out drops none: a session may end before its forms are sent.
 */
export function dropOldDrafts(): void {
  const { local, names } = StorageUtil;
  for (const name of names) {
    if (!name.replace(PHONE, '').startsWith(StorageUtil.DRAFT)) continue;
    const draft = parseMap(local.getItem(name));
    if (!draft) continue; // a mere text, which names no customer
    if (Date.now() - Number(draft.time ?? Date.now()) > LIFE) local.removeItem(name);
    else if (!draft.time) StorageUtil.keep(name, JSON.stringify({ ...draft, time: Date.now() }));
  }
}
