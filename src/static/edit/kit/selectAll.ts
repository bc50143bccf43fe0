/** Fields that were focused when their window was left. The window focuses them again, and typing goes on. */
const waiting = new WeakSet<EventTarget>();

/** Selects the value of a focused field, so that typing replaces it. It waits for the press to set the caret first. */
export function selectAll({ target }: FocusEvent): void {
  const field = target as HTMLInputElement;
  const isBack = waiting.delete(field);
  field.addEventListener('blur', () => void (document.activeElement === field && waiting.add(field)), { once: true });
  // Another field may have been focused since: selecting would take the focus back.
  if (!isBack) setTimeout(() => document.activeElement === field && field.select());
}
