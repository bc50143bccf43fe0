import { onMounted, onUnmounted } from 'vue';

/** An impatient finger presses twice, in ms. */
const DOUBLE = 500;
/** On a touch screen it takes so long to see what has come of a press, in ms. */
const RESTLESS = 1200;
/** From one press to the other, in px. */
const NEAR = 24;
const EVENTS = ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click', 'dblclick'];

/**
 * An impatient finger presses again before it sees what has come of the first time. It means what was there then, and not
 * what has taken its place since.
 */
export class SecondPress {
  private x = Infinity;
  private y = Infinity;
  private first = -Infinity;
  private last = -Infinity;

  /** The first time. */
  note({ clientX, clientY, timeStamp }: MouseEvent): void {
    this.x = clientX;
    this.y = clientY;
    this.first = this.last = timeStamp;
  }

  /** Whether the first time was where an element is now. */
  isBelow(element: Element): boolean {
    const { bottom, left, right, top } = element.getBoundingClientRect();
    return this.x > left && this.x < right && this.y > top && this.y < bottom;
  }

  /** @param mayBeLate it would do something that has to be read first */
  isRepeatedBy({ clientX, clientY, timeStamp: time }: MouseEvent, mayBeLate = true): boolean {
    if (Math.hypot(clientX - this.x, clientY - this.y) > NEAR) return false;
    const isUnseen = (): boolean =>
      mayBeLate && time - this.first < RESTLESS && window.matchMedia('(pointer: coarse)').matches;
    const isRepeated = time - this.last < DOUBLE || isUnseen();
    if (isRepeated) this.last = time;
    return isRepeated;
  }

  /** What has taken the place comes only now. */
  wait(): void {
    this.first = this.last = performance.now();
  }

  /** What was pressed was a dialog, which has closed: the page below it isn't meant. */
  spareBelow(): void {
    this.first = performance.now(); // it may have taken its time
    const stop = (event: Event): void => {
      const target = event.target as Element;
      const isBelow = !target.closest('[role=dialog], [role=alertdialog]');
      if (isBelow && this.isRepeatedBy(event as MouseEvent, target.closest('button') !== null)) {
        event.preventDefault();
        event.stopImmediatePropagation();
      } else for (const type of EVENTS) window.removeEventListener(type, stop, { capture: true });
    };
    for (const type of EVENTS) window.addEventListener(type, stop, { capture: true });
  }
}

/**
 * For what comes up where the user has pressed, on the drawing for instance.
 * @param isOwn whether something was pressed in it
 */
export function useSecondPress(isOwn: (target: Node) => boolean): SecondPress {
  const secondPress = new SecondPress();
  const note = (event: PointerEvent): void => {
    if (!isOwn(event.target as Node)) secondPress.note(event);
  };
  onMounted(() => window.addEventListener('pointerdown', note, { capture: true }));
  onUnmounted(() => window.removeEventListener('pointerdown', note, { capture: true }));
  return secondPress;
}
