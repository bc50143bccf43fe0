import { selectAll } from './selectAll';

/** Where typing can begin. A field for a day would open its calendar over the dialog. */
const FIELDS =
  'input:not([disabled], [hidden], [readonly], [type=checkbox], [type=radio], .el-date-editor *), textarea:not([disabled])';
const REACHABLE = 'button, input, textarea, select, a[href], [tabindex="0"]';

/** Focuses the first field or, without one, the button that goes on. */
export function focusFirst(box: HTMLElement): void {
  // On touch screens no field is focused: the keyboard would cover half of the screen.
  const field = window.matchMedia('(pointer: fine)').matches ? box.querySelector<HTMLInputElement>(FIELDS) : null;
  if (field?.localName === 'input') field.addEventListener('focus', selectAll, { once: true }); // typing replaces the first value
  const first = field ?? box.querySelector<HTMLElement>('footer .el-button--primary:not(:disabled)') ?? box;
  first.focus({ preventScroll: true });
}

/** Keeps Tab inside a box. */
export function turnFocus(event: KeyboardEvent, box: HTMLElement): void {
  const stops = [...box.querySelectorAll<HTMLElement>(REACHABLE)].filter(
    (stop) => stop.tabIndex >= 0 && !stop.matches(':disabled') && stop.offsetParent,
  );
  const [from, to] = event.shiftKey ? [stops[0], stops.at(-1)] : [stops.at(-1), stops[0]];
  const { activeElement } = document;
  if (from && activeElement !== from && !(event.shiftKey && activeElement === box)) return;
  event.preventDefault();
  to?.focus();
}
