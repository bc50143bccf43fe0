/** To browsers that end a word before its last key, that key belongs to the input method all the same. */
const PROCESSED = 229;

/**
 * Not every key is meant for the page. While an input method composes a word, the keys are its own: Escape takes back a
 * syllable and Enter takes over the letters, where the page would close its form or send it. And Enter that is held down
 * presses one button once, not what has the keyboard after it.
 */
export function ignoreKeys(): void {
  const keep = (event: KeyboardEvent): void => {
    if (event.isComposing || event.keyCode === PROCESSED) event.stopImmediatePropagation();
    else if (event.repeat && event.key === 'Enter' && !(event.target instanceof HTMLTextAreaElement))
      event.preventDefault();
  };
  window.addEventListener('keydown', keep, { capture: true });
}
