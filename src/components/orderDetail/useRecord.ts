import { onBeforeUnmount, onMounted } from 'vue';

/**
 * Fills a form when it opens, at first from the known record.
 * @returns loads the record again, and fills the form from that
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
