/** In ms. */
const PAUSE = 400;

/** Ignores presses for a moment: the second press of an impatient finger was meant for what was there before. */
export function pausePresses(): void {
  const cover = document.createElement('div');
  cover.className = 'pause';
  cover.style.cssText = 'position: fixed; z-index: 2147483647; inset: 0';
  document.body.append(cover);
  setTimeout(() => cover.remove(), PAUSE);
}
