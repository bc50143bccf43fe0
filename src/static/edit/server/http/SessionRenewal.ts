import { NoInstance } from '@edit/framework/core/NoInstance';
import { Logger } from '@edit/framework/messages/Logger';
import { parseMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { PhoneBridge } from './PhoneBridge';
import { codeOf, errorOf } from './Reply';
import type { Fields } from './request';
import { userOf } from './userOf';

/**
 * A page keeps to the account that it was opened with. When its session has ended, a newer one of the same member in the
 * same store takes its place: from another window, or from a sign-in over what is open.
 */
export class SessionRenewal extends NoInstance {
  /** Has the user sign in again, over what is open, where no phone app does. Answers whether somebody has. */
  static signIn: ((reason: string) => Promise<boolean>) | null = null;
  private static running: Promise<boolean> | null = null;

  /** Whether the user is about to sign in again, which only counts for the same account. */
  static get isRunning(): boolean {
    return SessionRenewal.running !== null;
  }

  /** Sends a request, and once more when its session has ended and goes on. Nothing of it was done the first time. */
  static async send<T extends { readonly data: unknown }>(
    fields: Fields,
    ask: (fields: Fields) => Promise<T>,
  ): Promise<T> {
    const answer = await ask(fields);
    const reply = parseMap(answer.data);
    if (!reply || codeOf(reply) !== '401' || !('key' in fields)) return answer;
    if (!(await SessionRenewal.renew(String(fields.key), errorOf(reply)))) return answer;
    return ask({ ...fields, key: flashvars.key });
  }

  private static renew(key: string, reason: string): Promise<boolean> {
    if (flashvars.key && flashvars.key !== key) return Promise.resolve(true); // meanwhile
    SessionRenewal.running ??= SessionRenewal.run(key, reason)
      .catch((error: unknown) => {
        Logger.log(error);
        return false;
      })
      .finally(() => (SessionRenewal.running = null));
    return SessionRenewal.running;
  }

  private static async run(former: string, reason: string): Promise<boolean> {
    if (await SessionRenewal.takeOver(former)) return true;
    const signIn = PhoneBridge.app?.signIn ?? SessionRenewal.signIn;
    return Boolean(await signIn?.(reason)) && SessionRenewal.takeOver(former);
  }

  /** Whether the stored key is a newer one of this account, which the page then goes on with. */
  private static async takeOver(former: string): Promise<boolean> {
    const { key, store_id } = StorageUtil.lastSignIn;
    if (!key || key === former || !(await SessionRenewal.isOwn(key, store_id))) return false;
    flashvars.key = key;
    if (DWConfig.instance) DWConfig.instance.key = key;
    StorageUtil.renewAccount(key);
    return true;
  }

  /** Whether the key belongs to the member who has opened this page, in the same store. */
  static async isOwn(key: string, store: string | null): Promise<boolean> {
    const member = StorageUtil.local.getItem('clerk_id');
    if (!member || store !== flashvars.store_id) return false;
    const user = await userOf(flashvars.loginHost, key);
    return user?.id === member;
  }
}
