import { onBeforeUnmount, onMounted } from 'vue';
import { mayReplace } from '@phone/comm/forms/mayReplace';

/**
 * Fills a form when it opens, and again with its record as it is by now: nobody writes over what they haven't seen.
 * @param fill has the record that is known already when it gets none
 * @param others what has been written into the record since, and the form would write over
 * @param confirm what else the user is asked before the form is sent
 * @returns does it once more, before the form is sent. Null when the record didn't come, or the form isn't to be sent now
 */
export function useRenewal<T>(
  load: () => Promise<T | null>,
  fill: (now?: T) => void,
  others: () => readonly string[],
  confirm = async (): Promise<boolean> => true,
): () => Promise<T | null> {
  let isOpen = true;
  async function renew(): Promise<T | null> {
    const now = await load();
    if (!now || !isOpen) return null;
    fill(now);
    return now;
  }
  onMounted(() => {
    fill();
    void renew();
  });
  onBeforeUnmount(() => (isOpen = false));
  return async () => {
    const now = await renew();
    return now && (await mayReplace(others())) && (await confirm()) && isOpen ? now : null;
  };
}
