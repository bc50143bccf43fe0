import type { PageOptions } from './PageStack';

/** Between a page and the app that shows it. */
export interface BridgeMessage {
  readonly action: string;
  readonly param?: any;
  /** Of "print" only. */
  readonly url?: string;
}

/** Sent by a page that hears the back key: once it does, and at each press, which the app sends it under the same name. */
export const BACK = 'backKey';

/** Sent by a page whose session has ended, and to it once the user has signed in again, or rather not. */
export const LOGIN = 'login';

/** What a shown page posts to the window around it. */
export interface PagePost {
  /** A message, or a list of which the first one counts. */
  readonly data?: BridgeMessage | readonly BridgeMessage[];
  /** Steps in the app's pages. */
  readonly navigate?: { readonly back: true } | { readonly open: string; readonly options?: PageOptions };
}

/** What the app posts to a shown page, for the page's global function `handleMessage`. */
export interface AppPost {
  readonly handleMessage: BridgeMessage;
}
