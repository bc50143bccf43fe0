import { EventBus } from '@edit/framework/messages/EventBus';
import { onUnmounted } from 'vue';

/** Runs once the commands of a burst have ended, so many ms after the last. */
export function useRefresh(refresh: () => void, delay = 60): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const subscription = EventBus.on('updateBtn', () => {
    clearTimeout(timer);
    timer = setTimeout(refresh, delay);
  });
  onUnmounted(() => {
    clearTimeout(timer);
    subscription.destory();
  });
}
