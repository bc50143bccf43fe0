import { pausePresses } from '@shared/page/pausePresses';
import { computed, type ComputedRef, onMounted, onUnmounted, shallowReactive, type ShallowRef } from 'vue';
import { focusFirst, turnFocus } from './moveFocus';

interface Modal {
  readonly place: number;
  readonly box: Readonly<ShallowRef<HTMLElement | null>>;
  readonly close: () => void;
  /** Element that gets the focus back. */
  before: Element | null;
}

/** The open dialogs, the highest last. */
const open = shallowReactive<Modal[]>([]);

/** Whether a dialog is open. */
export const isModalOpen = (): boolean => open.length > 0;

/** A field whose list or calendar is open. */
const LISTING = '[aria-expanded=true], .el-date-editor.is-active *';
/** Two keys within this time belong to one flow of typing, in ms. */
const FLOW = 500;

/**
 * Keeps the focus inside an element over the page for as long as it is mounted, and gives it back afterwards. Keys that
 * are pressed inside reach nothing behind.
 *
 * @param close what Escape does; without it the user has to choose
 * @param isForm whether typed text still has to be confirmed: then the browser asks before a reload
 * @returns its place among the open dialogs: a later one lies higher; and whether no other one is below it
 */
export function useModal(
  box: Readonly<ShallowRef<HTMLElement | null>>,
  close = (): void => {},
  isForm = (): boolean => false,
): { readonly place: number; readonly isLowest: ComputedRef<boolean> } {
  const place = (open.at(-1)?.place ?? 0) + 1;
  const own: Modal = { place, box, close, before: document.activeElement };
  open.push(own);
  const isInterrupting = own.before?.matches(':read-write') ?? false;
  let lastKey = performance.now();
  let [isTyped, isPressed] = [false, false];
  const unload = (event: Event): void => void (isTyped && isForm() && event.preventDefault());

  function press(event: KeyboardEvent): void {
    event.stopPropagation();
    if (event.key === 'Tab') turnFocus(event, box.value!);
    // The dialog has interrupted somebody who is typing: their next space mustn't press its button.
    const isTyping = isInterrupting && event.timeStamp - lastKey < FLOW;
    if (isTyping && event.target instanceof HTMLButtonElement) event.preventDefault();
    lastKey = event.timeStamp;
  }

  /** Listens in the capture phase: a field with a list would keep the key, even when the list is closed. */
  function escape(event: KeyboardEvent): void {
    if (event.key !== 'Escape' || (event.target as HTMLElement).matches(LISTING)) return;
    event.stopPropagation();
    close();
  }

  /** Brings keys back into the dialog when its focused element is gone, or after a click beside the dialog. */
  function catchLost(event: KeyboardEvent): void {
    if (event.target !== document.body || open.at(-1) !== own) return;
    event.stopImmediatePropagation();
    box.value?.focus({ preventScroll: true });
    if (!box.value?.dispatchEvent(new KeyboardEvent(event.type, event))) event.preventDefault();
  }

  onMounted(() => {
    document.addEventListener('keydown', catchLost, { capture: true });
    window.addEventListener('beforeunload', unload);
    const element = box.value!;
    element.addEventListener('input', () => (isTyped = true));
    element.addEventListener('click', ({ detail }) => (isPressed = detail > 0), { capture: true }); // else it was a key
    element.tabIndex = -1; // a click beside the fields keeps the keyboard here
    element.addEventListener('keydown', escape, { capture: true });
    element.addEventListener('keydown', press);
    focusFirst(element);
  });
  onUnmounted(() => {
    document.removeEventListener('keydown', catchLost, { capture: true });
    window.removeEventListener('beforeunload', unload);
    const index = open.indexOf(own);
    open.splice(index, 1);
    if (isPressed) pausePresses();
    const { before } = own;
    const above = open[index];
    if (above) return void (above.before = before); // the dialog above keeps the focus
    // If the former element is gone the dialog below gets the focus, or its keys would reach the page.
    const next = before instanceof HTMLElement && before.isConnected ? before : open.at(-1)?.box.value;
    next?.focus({ preventScroll: true });
  });
  return { place, isLowest: computed(() => open[0] === own) };
}

/** Functions that close the open menus. Menus leave the focus on the page. */
const menus: (() => void)[] = [];

/** Makes a menu known to `closeModal` for as long as it is mounted. */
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
  top?.close();
  return top !== undefined;
}
