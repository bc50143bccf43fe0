/** To browsers that end a word before its last key, that key belongs to the input method all the same. */
const PROCESSED = 229;

/**
 * While an input method composes a word, the keys are its own: Escape takes back a syllable and Enter takes over the
 * letters, where the page would close its form or send it.
 */
export function ignoreComposing(): void {
  const keep = (event: KeyboardEvent): void => {
    if (event.isComposing || event.keyCode === PROCESSED) event.stopImmediatePropagation();
  };
  window.addEventListener('keydown', keep, { capture: true });
}
