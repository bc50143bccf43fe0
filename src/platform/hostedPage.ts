import { isOn, knownServers, originOf } from '@phone/settings/hosts';
import type { PageOptions } from './PageStack';
import type { AppPost, BridgeMessage, PagePost } from './WebMessages';

declare global {
  interface Window {
    /** Takes what the app around a page tells it. */
    handleMessage?: (message: BridgeMessage) => void;
  }
}

/** The origin of the window around the page. In browsers that don't tell it, all that it may be. */
function originsAround(): string[] {
  const { ancestorOrigins } = window.location as Partial<Location>;
  const known = new Set(
    knownServers()
      .map(originOf)
      .filter((origin) => origin !== null),
  );
  return [...known].filter((origin) => !ancestorOrigins || origin === ancestorOrigins[0]);
}

/** The side of a page that the phone app shows. Only an app on one of the build's servers hears it. */
function send(post: PagePost): void {
  for (const origin of originsAround()) window.parent.postMessage(post, origin);
}

/** Whether another page shows this one. */
export const isHosted = (): boolean => window.parent !== window;

export const postMessage = (data: BridgeMessage): void => send({ data });

/** Closes the app's page that shows this one. */
export const navigateBack = (): void => send({ navigate: { back: true } });

/** Opens a page of the app above this one. */
export const navigateTo = (open: string, options: PageOptions = {}): void => send({ navigate: { open, options } });

/** From now on the page's `handleMessage` hears the app. */
export function listen(): void {
  window.addEventListener('message', ({ source, origin, data }: MessageEvent<Partial<AppPost> | null>) => {
    if (source === window.parent && isOn(origin, knownServers()) && data?.handleMessage)
      window.handleMessage?.(data.handleMessage);
  });
}
