/**
 * Writes a date in the page's own time zone. One letter of y, M, d, h, m, s, q (quarter) and S (ms) gives the plain
 * number, two the number with two digits; a year has as many digits as letters. Only the first group of a letter counts.
 */
export function formatDateTime(date: Date, pattern: string): string {
  const parts = {
    M: date.getMonth() + 1,
    d: date.getDate(),
    h: date.getHours(),
    m: date.getMinutes(),
    s: date.getSeconds(),
    q: Math.floor(date.getMonth() / 3) + 1,
  };
  let text = pattern.replace(/y+/, (run) => String(date.getFullYear()).slice(-run.length));
  for (const [letter, value] of Object.entries(parts))
    text = text.replace(new RegExp(`${letter}+`), (run) => String(value).padStart(run.length > 1 ? 2 : 1, '0'));
  return text.replace('S', String(date.getMilliseconds()));
}

export const formatDay = (value: string | number | Date): string => formatDateTime(new Date(value), 'yyyy-MM-dd');

/** The day of a moment that a server tells in seconds; nothing for none. */
export const dayOf = (seconds: unknown): string => (Number(seconds) ? formatDay(Number(seconds) * 1000) : '');

/** A day as people write it, of this year when they name none. Nothing for what is no day. */
export function readDay(text: string): string {
  const plain = text.normalize('NFKC').replace(/^(\d{4})(\d\d)(\d\d)$/, '$1-$2-$3');
  const [day, month, year = String(new Date().getFullYear()), ...more] = (plain.match(/\d+/g) ?? []).reverse();
  const date = new Date(Number(year), Number(month) - 1, Number(day));
  const isDay = year.length === 4 && !more.length && date.getMonth() === Number(month) - 1; // no 30 February
  return isDay ? formatDay(date) : '';
}
