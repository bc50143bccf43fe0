/** Fields that had the keyboard when their window was left. They get it back with the window, and what is being typed goes on. */
const waiting = new WeakSet<EventTarget>();

/** For a field whose old value gives way to what is typed, once the press that brought the keyboard has set its own caret. */
export function selectAll({ target }: FocusEvent): void {
  const field = target as HTMLInputElement;
  const isBack = waiting.delete(field);
  field.addEventListener('blur', () => void (document.activeElement === field && waiting.add(field)), { once: true });
  // Selecting would take the keyboard back from what was entered since.
  if (!isBack) setTimeout(() => document.activeElement === field && field.select());
}
