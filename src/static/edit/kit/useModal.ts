import { CVAlert } from '@edit/framework/messages/CVAlert';
import { computed, type ComputedRef, onMounted, onUnmounted, shallowReactive, type ShallowRef } from 'vue';
import { SecondPress } from './SecondPress';
import { selectAll } from './selectAll';

interface Modal {
  readonly place: number;
  readonly box: Readonly<ShallowRef<HTMLElement | null>>;
  readonly leave: () => void;
  /** What gets the keyboard back. */
  before: Element | null;
}

/** The open dialogs, the highest last. */
const open = shallowReactive<Modal[]>([]);

/** Whether the user is at one. */
export const isModalOpen = (): boolean => open.length > 0;

/** Where typing can begin. A field for a day would open its calendar over the dialog. */
const FIELDS =
  'input:not([disabled], [hidden], [readonly], [type=checkbox], [type=radio], .el-date-editor *), textarea:not([disabled])';
/** A search or a number is soon typed again, and a box ticked. */
const BRIEF = '.search-line, [type=search], [role=search], [inputmode=decimal], [type=checkbox], [type=radio]';
/** A field whose list or calendar is open. */
const LISTING = '[aria-expanded=true], .el-date-editor.is-active *';
const ONCE = { once: true };
/** Two keys within this time belong to one flow of typing, in ms. */
const FLOW = 500;
const REACHABLE = 'button, input, textarea, select, a[href], [tabindex="0"]';

/**
 * Keeps the keyboard inside what lies over the page for as long as it is mounted, and gives it back afterwards. Keys
 * pressed inside reach nothing behind.
 *
 * @param close what Escape does; without it the user has to choose
 * @param waits whether something in it waits for a button that uses it: who leaves without that is asked first. It is told
 * whether a text was typed
 * @returns its place among the open dialogs: a later one lies higher; whether no other one is below it; and what Escape
 * and the phone's back key do
 */
export function useModal(
  box: Readonly<ShallowRef<HTMLElement | null>>,
  close = (): void => {},
  waits = (_isTyped: boolean): boolean => false,
): { readonly place: number; readonly isLowest: ComputedRef<boolean>; readonly leave: () => void } {
  const place = (open.at(-1)?.place ?? 0) + 1;
  const own: Modal = { place, box, leave, before: document.activeElement };
  open.push(own);
  let isTyped = false;
  const isInterrupting = own.before?.matches(':read-write') ?? false;
  let lastKey = performance.now();
  const secondPress = new SecondPress();

  /** Whoever leaves has also typed what stands in the field with the keyboard: it tells of that when it is left. */
  function wouldLose(): boolean {
    const field = document.activeElement as HTMLElement | null;
    field?.blur();
    field?.focus({ preventScroll: true }); // they may stay
    return waits(isTyped);
  }

  function leave(): void {
    if (!wouldLose()) return close();
    const buttons = [
      { label: '是', callback: close },
      { label: '否', callback: null },
    ];
    CVAlert.show('提示', '当前内容未提交，是否退出？', null, ...buttons);
  }

  function turn(event: KeyboardEvent): void {
    const stops = [...box.value!.querySelectorAll<HTMLElement>(REACHABLE)].filter(
      (stop) => stop.tabIndex >= 0 && !stop.matches(':disabled') && stop.offsetParent,
    );
    const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
    const { activeElement } = document;
    if (from && activeElement !== from && !(event.shiftKey && activeElement === box.value)) return;
    event.preventDefault();
    to?.focus();
  }

  function press(event: KeyboardEvent): void {
    event.stopPropagation();
    if (event.key === 'Tab') turn(event);
    // Who is typing hasn't seen it yet: the next space is no answer.
    const isTyping = isInterrupting && event.timeStamp - lastKey < FLOW;
    if (isTyping && event.target instanceof HTMLButtonElement) event.preventDefault();
    lastKey = event.timeStamp;
  }

  /** On the key's way down: a field with a list would keep it for itself, even when that is closed. */
  function escape(event: KeyboardEvent): void {
    if (event.key !== 'Escape' || (event.target as HTMLElement).matches(LISTING)) return;
    event.stopPropagation();
    leave();
  }

  /**
   * What had the keyboard may go, as a button that loads a list anew does, and a click beside the dialog takes it: then
   * nobody in the dialog hears its keys.
   */
  function catchLost(event: KeyboardEvent): void {
    if (event.target !== document.body || open.at(-1) !== own) return;
    event.stopImmediatePropagation();
    box.value?.focus({ preventScroll: true });
    if (!box.value?.dispatchEvent(new KeyboardEvent(event.type, event))) event.preventDefault();
  }

  const unload = (event: Event): void => void (wouldLose() && event.preventDefault()); // the browser asks
  onMounted(() => {
    document.addEventListener('keydown', catchLost, { capture: true });
    window.addEventListener('beforeunload', unload);
    const element = box.value!;
    element.addEventListener('pointerdown', (event) => secondPress.note(event), { capture: true });
    element.tabIndex = -1; // a click beside the fields keeps the keyboard here
    element.addEventListener('input', ({ target }) => {
      isTyped ||= !(target as HTMLElement).closest(BRIEF);
    });
    element.addEventListener('keydown', escape, { capture: true });
    element.addEventListener('keydown', press);
    // A focused field opens a touch keyboard over the half of the screen, so there it waits for a finger.
    const field = element.querySelector<HTMLInputElement>(FIELDS);
    const usable = window.matchMedia('(pointer: fine)').matches ? field : null;
    if (usable?.localName === 'input') usable.addEventListener('focus', selectAll, ONCE); // what it was opened with
    const first = usable ?? element.querySelector<HTMLElement>('footer .el-button--primary:not(:disabled)') ?? element;
    first.focus({ preventScroll: true });
  });
  onUnmounted(() => {
    document.removeEventListener('keydown', catchLost, { capture: true });
    window.removeEventListener('beforeunload', unload);
    const index = open.indexOf(own);
    open.splice(index, 1);
    secondPress.spareBelow();
    const { before } = own;
    const above = open[index];
    if (above) return void (above.before = before); // it has the keyboard
    // What had it may be gone by now: then the dialog below takes it, or its keys would reach the page.
    const next = before instanceof HTMLElement && before.isConnected ? before : open.at(-1)?.box.value;
    next?.focus({ preventScroll: true });
  });
  return { place, isLowest: computed(() => open[0] === own), leave };
}

/** How the open menus are closed. They leave the keyboard to the page. */
const menus: (() => void)[] = [];

/** A menu that is there for as long as it is mounted. */
export function useMenu(close: () => void): void {
  onMounted(() => void menus.push(close));
  onUnmounted(() => void menus.splice(menus.indexOf(close), 1));
}

/** The phone's back key closes the open menu, else the highest dialog, like Escape. @returns false when there is none */
export function closeModal(): boolean {
  const menu = menus.at(-1);
  if (menu) {
    menu();
    return true;
  }
  const top = open.at(-1);
  top?.leave();
  return top !== undefined;
}
