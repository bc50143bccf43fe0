import type { PageOptions } from './PageStack';
import type { AppPost, BridgeMessage, PagePost } from './WebMessages';

declare global {
  interface Window {
    /** Takes what the app around a page tells it. */
    handleMessage?: (message: BridgeMessage) => void;
  }
}

/** The side of a page that the phone app shows. Only an app of the page's own origin hears it. */
function send(post: PagePost): void {
  window.parent.postMessage(post, window.location.origin);
}

/** Whether the page is shown by somebody. */
export const isHosted = (): boolean => window.parent !== window;

export const postMessage = (data: BridgeMessage): void => send({ data });

/** Closes the app's page that shows this one. */
export const navigateBack = (): void => send({ navigate: { back: true } });

/** Opens a page of the app above this one. */
export const navigateTo = (open: string, options: PageOptions = {}): void => send({ navigate: { open, options } });

/** From now on the page's `handleMessage` hears the app. */
export function listen(): void {
  window.addEventListener('message', ({ source, data }: MessageEvent<Partial<AppPost> | null>) => {
    if (source === window.parent && data?.handleMessage) window.handleMessage?.(data.handleMessage);
  });
}
