import { Failures } from '@edit/framework/messages/Failures';
import { Network } from '@edit/framework/session/Network';
import { type Component, defineAsyncComponent } from 'vue';

/**
 * A part of a panel that is fetched when it is first shown. The user is told when it can't be had. Without a network it
 * comes as soon as there is one again; else showing it anew asks for it again.
 */
export function late<T extends Component>(load: () => Promise<{ default: T }>): T {
  async function fetch(): Promise<T> {
    try {
      return (await load()).default;
    } catch (error) {
      void Failures.reportMissing(error);
      if (!Network.isLost) throw error;
    }
    await Network.regain();
    return fetch();
  }
  return defineAsyncComponent(fetch) as unknown as T;
}
