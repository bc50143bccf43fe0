/** An impatient finger presses twice, in ms. */
const DOUBLE = 500;
/** On a touch screen it goes on until it sees what has come of it: so long no button in that place is meant, in ms. */
export const RESTLESS = 1200;
/** From one press to the other, in px. */
export const NEAR = 24;
const EVENTS = ['pointerdown', 'mousedown', 'touchstart', 'pointerup', 'mouseup', 'touchend', 'click', 'dblclick'];

/** Keeps the second press of a double one from what lies below a dialog that the first has closed. */
export class SecondPress {
  private first = { x: 0, y: 0, time: -Infinity };

  /** @param box the dialog */
  constructor(box: HTMLElement) {
    const note = ({ clientX: x, clientY: y, detail, timeStamp: time }: MouseEvent): void => {
      if (detail) this.first = { x, y, time }; // else it was a key
    };
    box.addEventListener('click', note, { capture: true });
  }

  /** The dialog has closed. */
  ignore(): void {
    const { time, x, y } = this.first;
    const isTouched = time > 0 && window.matchMedia('(pointer: coarse)').matches;
    const left = (): number => time + DOUBLE - performance.now();
    if (left() <= 0 && !isTouched) return;
    const end = (): void => {
      for (const type of EVENTS) window.removeEventListener(type, stop, { capture: true });
    };
    let timer = setTimeout(end, isTouched ? RESTLESS : left());
    const stop = (event: Event): void => {
      const { clientX, clientY } = event instanceof MouseEvent ? event : (event as TouchEvent).changedTouches[0]!;
      const isOther = Math.hypot(clientX - x, clientY - y) > NEAR;
      const target = event.target as Element;
      if (isOther || target.closest('[role=dialog], [role=alertdialog]')) return;
      if (left() <= 0 && !target.closest('button')) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (!isTouched) return;
      clearTimeout(timer);
      timer = setTimeout(end, RESTLESS);
    };
    for (const type of EVENTS) window.addEventListener(type, stop, { capture: true, passive: false });
  }
}
