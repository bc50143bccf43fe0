import { parseMap } from '@edit/framework/records/VO';
import { Boot } from '@edit/framework/session/Boot';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { request, toForm } from '@edit/server/http/request';
import { readHosts } from '@phone/settings/hosts';

/** In seconds. */
const PATIENCE = 12;

/** The app shows the editor in a frame, and hands it the key. Any other page could hand over anybody's. */
const isInApp = (): boolean => {
  const { origin } = window.location;
  return window.parent !== window && (document.referrer.startsWith(`${origin}/`) || Boot.own(document.referrer) !== '');
};

/** Whether the address brings a key although somebody is signed in. */
export const bringsAccount = (): boolean => {
  const key = Boot.getQueryString('key');
  const own = Boot.readData('key');
  return Boolean(key && own && key !== own) && !isInApp();
};

interface User {
  readonly id: string;
  readonly name: string;
}

async function userOf(key: string | null): Promise<User | null> {
  const wish = { method: 'POST', body: toForm({ key }), seconds: PATIENCE } as const;
  const { data } = await request(`${readHosts().loginHost}yunapi/index/currentUser`, wish);
  const { clerk_id, keyok, name } = parseMap(data) ?? {};
  return Number(keyok) === 1 ? { id: String(clerk_id), name: String(name ?? '') } : null;
}

/** An address with a key opens the page for its account only when that is the same one, or the user wants it. */
export async function keepsAccount(): Promise<boolean> {
  try {
    const [own, other] = await Promise.all([Boot.readData('key'), Boot.getQueryString('key')].map(userOf));
    if (!other) return true;
    const isSameStore = [null, StorageUtil.local.getItem('store_id')].includes(Boot.getQueryString('store_id'));
    if (!own || (own.id === other.id && isSameStore)) return false;
    const { ask } = await import('./askAccount');
    return !(await ask(own.name, other.name));
  } catch {
    return true; // nobody knows whose it is
  }
}
