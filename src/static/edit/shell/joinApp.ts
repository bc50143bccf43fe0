import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { type PhoneDevice, PhoneUtil } from '@edit/kit/PhoneUtil';
import { PhoneBridge } from '@edit/server/http/PhoneBridge';
import { BrowserStorage } from '@phone/platform/BrowserStorage';
import { isHosted, listen, navigateBack, navigateTo, postMessage } from '@phone/platform/hostedPage';
import { BACK, LOGIN } from '@phone/platform/WebMessages';

interface Connection extends EventTarget {
  readonly effectiveType?: string;
}

/** What the app tells, by its action. */
const answers = new Map<string, (param: unknown) => void>();

const connection = (navigator as { connection?: Connection }).connection;
const refuse = (): Promise<never> => Promise.reject(new Error('浏览器中无法安装更新'));

/** What the editor may ask of the phone when that is a browser too. */
const device: PhoneDevice = {
  appID: '',
  get connection() {
    return connection?.effectiveType ?? 'wifi'; // browsers that don't tell are on a desk
  },
  onConnectionChange: (listener) => connection?.addEventListener('change', listener),
  // The back key is the app's, which tells a page of the next press if that has asked for it.
  onBackKey(listener) {
    const hear = (): void => postMessage({ action: BACK });
    answers.set(BACK, () => {
      hear();
      listener();
    });
    hear();
  },
  openView: (_id, url) => window.location.assign(url),
  goBack: navigateBack,
  closeView: () => false,
  quit: navigateBack,
  restart: () => window.location.reload(),
  openPage: navigateTo,
  version: async () => '', // nothing is installed, so nothing is updated
  download: refuse,
  digest: refuse,
  install: refuse,
  toast: (text) => console.log(text),
  alert: async (text) => window.alert(text),
};

/** Lets the app show its sign-in over the editor. */
const signIn = (tip: string): Promise<boolean> =>
  new Promise((resolve) => {
    answers.set(LOGIN, (session) => {
      // With a host of its own, the editor can't read the app's storage.
      for (const [name, text] of Object.entries(session || {})) StorageUtil.write(name, String(text));
      resolve(Boolean(session));
    });
    postMessage({ action: LOGIN, param: { tip } });
  });

/**
 * Joins the editor to the app that shows it. The editor keeps its own requests and its own storage; it reads what the
 * app has stored, and messages go to the app.
 */
export function joinApp(): void {
  if (!isHosted() || !new URLSearchParams(window.location.search).has('app')) return;
  StorageUtil.phone = new BrowserStorage();
  PhoneBridge.app = { post: postMessage, signIn };
  PhoneUtil.device = device;
  window.handleMessage = ({ action, param }) => answers.get(action)?.(param);
  listen();
}
