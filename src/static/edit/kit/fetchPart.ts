import type { App } from 'vue';

/**
 * Fetches a page, a dialog or a part of them. The first one also brings what all fields share, so that the drawing
 * doesn't wait for the field library.
 */
export async function fetchPart<T>(app: App, load: () => Promise<{ default: T }>): Promise<T> {
  const [part, { shareLook }] = await Promise.all([load(), import('./shareLook')]);
  shareLook(app);
  return part.default;
}
