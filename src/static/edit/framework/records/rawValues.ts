// Stored values come from outside: a map may hold a "toString" of its own, and no program can turn that into a text.

/** As `String`, but "" for what has no text. */
export function textOf(value: unknown): string {
  if (typeof value !== 'object' || value === null) return String(value);
  try {
    return String(value);
  } catch {
    return '';
  }
}

/** As `Number`, null and "" being 0; NaN for what is no finite number: none could be saved again. */
export function numberOf(value: unknown): number {
  const number = Number(typeof value === 'object' && value !== null ? textOf(value) || NaN : value);
  return Number.isFinite(number) ? number : NaN;
}
