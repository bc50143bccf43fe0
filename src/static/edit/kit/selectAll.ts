/** For a field whose old value gives way to what is typed, once the press that brought the keyboard has set its own caret. */
export const selectAll = ({ target }: FocusEvent): void => void setTimeout(() => (target as HTMLInputElement).select());
