import { Boot } from '@edit/framework/session/Boot';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { userOf } from '@edit/server/http/userOf';
import { readHosts } from '@phone/settings/hosts';

/** Whether the app shows the editor in a frame. Any other page could hand over somebody else's key. */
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

/** Whether to ignore the key in the address. Its account is taken only if it is the same one, or the user agrees. */
export async function keepsAccount(): Promise<boolean> {
  try {
    const { loginHost } = readHosts();
    const keys = [Boot.readData('key'), Boot.getQueryString('key')];
    const [own, other] = await Promise.all(keys.map((key) => userOf(loginHost, key)));
    if (!other) return true;
    const isSameStore = [null, StorageUtil.local.getItem('store_id')].includes(Boot.getQueryString('store_id'));
    if (!own || (own.id === other.id && isSameStore)) return false;
    const { ask } = await import('./askAccount');
    return !(await ask(own.name, other.name));
  } catch {
    return true; // it isn't known whose key it is
  }
}
