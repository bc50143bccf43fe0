import { Failures } from '@edit/framework/messages/Failures';
import { Network } from '@edit/framework/session/Network';
import { type App, type Component, defineAsyncComponent, getCurrentInstance } from 'vue';
import { fetchPart } from './fetchPart';

/**
 * A part of a panel that is fetched when it is first shown. If that fails the user is told. Without a network it is
 * fetched when the network returns; otherwise when it is shown again.
 *
 * @param hide for a part that a press shows, so that the next press shows it anew
 */
export function late<T extends Component>(load: () => Promise<{ default: T }>, hide = (): void => {}): T {
  async function fetch(app: App): Promise<T> {
    try {
      return await fetchPart(app, load);
    } catch (error) {
      void Failures.reportMissing(error);
      if (!Network.isLost) {
        hide();
        throw error;
      }
    }
    await Network.regain();
    return fetch(app);
  }
  return defineAsyncComponent(() => fetch(getCurrentInstance()!.appContext.app)) as unknown as T;
}
