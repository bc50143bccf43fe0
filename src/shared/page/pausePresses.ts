/** In ms. */
const PAUSE = 400;

/** Nothing takes a press for a moment: an impatient finger presses twice, and means what was there. */
export function pausePresses(): void {
  const cover = document.createElement('div');
  cover.className = 'pause';
  cover.style.cssText = 'position: fixed; z-index: 2147483647; inset: 0';
  document.body.append(cover);
  setTimeout(() => cover.remove(), PAUSE);
}
