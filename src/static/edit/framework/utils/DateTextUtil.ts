/*
 * Turns a date into text by a layout of letters, and such text back into a date, with the same
 * default layout both ways. Writing swaps the first run of each letter group for its number.
 * Reading takes the characters at the position where the layout has that group, so it relies on
 * padded numbers: a shortened one shifts all that follow it.
 */
import { NoInstance } from '../core/NoInstance';
import { ArgumentDateError } from '../errors/errors';

const DATE_FORMAT = 'YYYY-MM-DD HH:MI:SS:MS';

/** Dates as the texts in which they travel, in local time. */
export class DateTextUtil extends NoInstance {
  static format(date: Date | null | undefined, format = DATE_FORMAT, padded = true): string {
    if (!date) return format;
    if (!format) return String(date);
    const two = (value: number): string => String(value).padStart(padded ? 2 : 1, '0');
    const hours = date.getHours();
    const half = hours < 12 ? 'a.m.' : 'p.m.';
    // Capitals come first, so "a.m." and "p.m." stay lower case, while other letters in the format
    // come out as capitals.
    return format
      .toUpperCase()
      .replace(/Y{2,4}/, (run) => (run === 'YY' ? String(date.getFullYear()).slice(-2) : String(date.getFullYear())))
      .replace(/HH(24|12)?/, (run) => (run === 'HH12' ? two(hours % 12) + half : two(hours)))
      .replace('MM', two(date.getMonth() + 1))
      .replace('DD', two(date.getDate()))
      .replace('MI', two(date.getMinutes()))
      .replace('SS', two(date.getSeconds()))
      .replace('MS', String(date.getMilliseconds()).padStart(padded ? 3 : 1, '0'));
  }

  /** Reads the numbers that stand where the format has their letters; "MS" alone counts from 1970. */
  static parse(text: string | null | undefined, format = DATE_FORMAT): Date | undefined {
    if (!text || text === 'null') return undefined;
    const digits = text.trim();
    const layout = (format || DATE_FORMAT).toUpperCase().trim();
    if (layout === 'MS') {
      if (Number.isNaN(Number(digits))) throw new ArgumentDateError();
      return new Date(Number(digits));
    }
    const read = (part: string, absent: number, width = part.length): number => {
      const at = layout.indexOf(part);
      return at < 0 ? absent : Math.abs(Number(digits.slice(at, at + width))) || 0;
    };
    // A layout without year or month gives an Invalid Date, not undefined. Milliseconds take three
    // characters for their two letters: "045" at position 20 of the default layout gives 45.
    return new Date(
      read('YYYY', NaN),
      read('MM', NaN) - 1,
      read('DD', 1),
      read('HH', 0),
      read('MI', 0),
      read('SS', 0),
      read('MS', 0, 3),
    );
  }
}
