import { phone } from '@phone/platform/Phone';
import { useStore } from '@phone/store';
import { clear, removeData, saveData } from '../tooler';
import { LOGIN } from './renewSession';

function leave(): void {
  useStore().startSession();
  phone.pages.relaunch(LOGIN);
}

/** Ends the session. What else is stored stays, such as who signed in last. */
export function signOut(...keys: string[]): void {
  for (const key of keys) removeData(key);
  leave();
}

/** Empties the app's storage, and the editor's when it is next opened. */
export function clearAll(withEditor = false): void {
  clear();
  if (withEditor) saveData('clear', 1);
  leave();
}
