import { originOf, readHosts } from '@phone/settings/hosts';

/** The user doesn't wait for it, in ms. */
const PATIENCE = 10_000;

/** An editor on a host of its own keeps the session that the app has opened it with. It ends with the app's own. */
export function leaveEditor(): void {
  const { webHost } = readHosts();
  const origin = originOf(webHost);
  if (!origin || origin === window.location.origin) return;
  const frame = Object.assign(document.createElement('iframe'), { src: `${webHost}static/html/signOut.html` });
  frame.hidden = true;
  frame.addEventListener('load', () => frame.contentWindow!.postMessage('signOut', origin));
  const end = new AbortController();
  const close = (): void => {
    frame.remove();
    end.abort();
  };
  window.addEventListener('message', ({ source }) => source === frame.contentWindow && close(), { signal: end.signal });
  setTimeout(close, PATIENCE);
  document.body.append(frame);
}
