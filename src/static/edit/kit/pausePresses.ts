/** In ms. */
const PAUSE = 400;
/** The finger doesn't meet the same point twice, in px. */
const NEAR = 40;

let last = { clientX: 0, clientY: 0 };
globalThis.window?.addEventListener('pointerdown', (press) => (last = press), { capture: true });

/** An impatient finger presses twice, and means what was there: for a moment nothing takes a press at the same place. */
export function pausePresses(): void {
  const cover = document.createElement('div');
  cover.className = 'pause';
  const [x, y] = [last.clientX - NEAR, last.clientY - NEAR];
  cover.style.cssText = `position: fixed; z-index: 2147483647; inset: ${y}px auto auto ${x}px; padding: ${NEAR}px`;
  document.body.append(cover);
  setTimeout(() => cover.remove(), PAUSE);
}
