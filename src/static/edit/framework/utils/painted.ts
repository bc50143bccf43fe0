/** In ms: some pages paint nothing though they aren't hidden, such as one in a frame that is scrolled out of sight. */
const PATIENCE = 1000;

/**
 * Resolves once the user sees what has been shown before, such as the loading view of a work that keeps the page from
 * painting. At once where nobody looks.
 */
export function painted(): Promise<void> {
  if (typeof requestAnimationFrame === 'undefined' || document.hidden) return Promise.resolve();
  return new Promise((resolve) => {
    setTimeout(resolve, PATIENCE);
    requestAnimationFrame(() => setTimeout(resolve));
  });
}
