import { PHONE, StorageUtil } from '@edit/framework/session/StorageUtil';
import { isOn, knownServers } from '@phone/settings/hosts';

// The app opens this page, unseen, on the editor's host, and asks it to end the session there.
window.addEventListener('message', ({ data, origin, source }: MessageEvent<unknown>) => {
  if (source !== window.parent || data !== 'signOut' || !isOn(origin, knownServers())) return;
  for (const name of ['key', `${PHONE}key`, StorageUtil.REPLIES]) StorageUtil.local.removeItem(name);
  window.parent.postMessage('signedOut', origin);
});
