import { onBeforeUnmount, onMounted } from 'vue';

/**
 * Fills a form when it opens, at once from the record that is known already.
 * @returns fills it again with the record as it is by now
 */
export function useRecord<T>(load: () => Promise<T | null>, fill: (now?: T) => void): () => Promise<void> {
  let isOpen = true;
  async function renew(): Promise<void> {
    const now = await load();
    if (now && isOpen) fill(now);
  }
  onMounted(() => {
    fill();
    void renew();
  });
  onBeforeUnmount(() => (isOpen = false));
  return renew;
}
