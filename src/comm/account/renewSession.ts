import { watch } from 'vue';
import { phone } from '@phone/platform/Phone';
import { readData, saveData } from '../tooler';

export const LOGIN = 'pages/login/loginKX';
/** Event when a request finds its session expired. */
export const EXPIRED = 'expired';

/** Who is signed in, and to which store. */
export const accountOf = (): string => `${readData('store_id') ?? ''} ${readData('clerk_id') ?? ''}`;

/** The account that has to sign in for the pages below to go on. */
let awaited: string | null = null;
let running: Promise<boolean> | null = null;

const isNobody = (account: string): boolean => !account.trim();

/** Whether what was opened or asked for an account fits the present one. What was nobody's fits every account. */
export const suits = (account: string): boolean => isNobody(account) || account === accountOf();

export const isAwaited = (): boolean => awaited !== null && suits(awaited);

/**
 * Lets the user sign in again over the open pages after the session has ended. For the same account they stay as they
 * are, with what is drawn or typed there; for another one all begins anew.
 * @returns whether the same account is signed in again
 */
export function renewSession(content: string, title?: string): Promise<boolean> {
  running ??= renew(content, title).finally(() => (running = null));
  return running;
}

/** Removes the session's key and servers. */
export function endSession(): void {
  for (const key of ['comHost', 'erpHost', 'key']) saveData(key, '');
  phone.events.emit(EXPIRED);
}

async function renew(content: string, title?: string): Promise<boolean> {
  if (phone.storage.takeNewerSession?.()) return true;
  const account = accountOf();
  endSession();
  const { pages } = phone;
  if (!isNobody(account)) await phone.ask({ ...(title && { title }), content, showCancel: false });
  awaited = account;
  pages.open(LOGIN);
  const { top } = pages;
  await new Promise<void>((resolve) => {
    const end = watch(
      () => pages.top === top,
      () => {
        if (pages.opened.includes(top!)) return; // covered by another page
        end();
        resolve();
      },
    );
  });
  const isSame = Boolean(readData('key')) && isAwaited();
  awaited = null;
  return isSame;
}
