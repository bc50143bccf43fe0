import type { App } from 'vue';

/**
 * Fetches a page, a dialog or a part of them, and with the first one what all fields share: the drawing has none, and
 * doesn't wait for their library.
 */
export async function fetchPart<T>(app: App, load: () => Promise<{ default: T }>): Promise<T> {
  const [part, { shareLook }] = await Promise.all([load(), import('./shareLook')]);
  shareLook(app);
  return part.default;
}
