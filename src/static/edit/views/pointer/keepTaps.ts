/**
 * Keeps a tap on a canvas from counting twice. What opens at once lies under the finger before the browser has told of
 * the tap's click, and would take it: a keypad has its first key pressed, a list its first choice.
 */
export function keepTaps(canvas: HTMLCanvasElement, signal: AbortSignal): void {
  let isOurs = false;
  const options = { capture: true, signal };
  const keep = (event: MouseEvent): void => {
    const { detail, target } = event;
    // A mouse that is let go elsewhere clicks what holds both places. Keys and scripts click without a count.
    if (!isOurs || !detail || (target as Node).contains(canvas)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  window.addEventListener('pointerdown', ({ target }) => (isOurs = target === canvas), options);
  window.addEventListener('mousedown', keep, options); // it would move the keyboard into a field
  window.addEventListener('click', keep, options);
}
