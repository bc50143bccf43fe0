import { Failures } from '@edit/framework/messages/Failures';
import { type Component, defineAsyncComponent } from 'vue';

/**
 * A part of a panel that is fetched when it is first shown. The user is told when it can't be had; showing it anew asks
 * for it again.
 */
export function late<T extends Component>(load: () => Promise<{ default: T }>): T {
  return defineAsyncComponent(async () => {
    try {
      return (await load()).default;
    } catch (error) {
      void Failures.reportMissing(error);
      throw error;
    }
  }) as unknown as T;
}
