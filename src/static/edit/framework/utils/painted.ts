/** In ms: a page that nobody sees paints nothing. */
const PATIENCE = 100;

/**
 * Resolves once the user sees what has been shown before, such as the loading view of a work that keeps the page from
 * painting. Without a screen at once.
 */
export function painted(): Promise<void> {
  if (typeof requestAnimationFrame === 'undefined') return Promise.resolve();
  return new Promise((resolve) => {
    setTimeout(resolve, PATIENCE);
    requestAnimationFrame(() => setTimeout(resolve));
  });
}
