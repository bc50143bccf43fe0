import { NoInstance } from '../core/NoInstance';
import { DateTextUtil } from './DateTextUtil';

export class StringUtil extends NoInstance {
  static readonly TRIM_B = /^\s+/;
  static readonly TRIM_E = /\s+$/;
  static readonly NUMBER_TYPE = 1;
  static readonly NUMBER_TYPE_INTEGER = 2;
  static readonly NUMBER_TYPE_NEGATIVE = 3;
  static readonly lineEnding = '\n';

  /** Natural order, for versions: "2.9" comes before "2.11.4". */
  static compare(a: string, b: string): number {
    return StringUtil.compareString(a, b);
  }

  /**
   * Numbers within the texts count by their value. Where one text has a number and the other has none, the next pieces
   * decide. Swapping the texts needn't turn the answer round when one is the start of the other; the checks of stored
   * versions rely on that.
   */
  static compareString(a: string, b: string, fromA = 0, fromB = 0): number {
    for (;;) {
      const endA = StringUtil.getSplitIndex(a, fromA);
      const endB = StringUtil.getSplitIndex(b, fromB);
      const runA = a.slice(fromA, endA);
      const runB = b.slice(fromB, endB);
      const left = Number.isNaN(Number(runA)) ? runA : Number(runA);
      const right = runB === '' || Number.isNaN(Number(runB)) ? runB : Number(runB);
      if (typeof left === typeof right) {
        if (left < right) return -1;
        if (left > right) return 1;
      }
      if (endA >= a.length && endB >= b.length) return 0;
      fromA = endA;
      fromB = endB;
    }
  }

  /** Where the number, or the text between two numbers, ends that begins at `from`. */
  static getSplitIndex(text: string, from = 0): number {
    const digits = isDigitLike(text[from]);
    let end = from;
    while (end < text.length && isDigitLike(text[end]) === digits) end++;
    return end;
  }

  /** True for nothing, "", 0 and false, for the text "undefined" with the flag, and for the given values. */
  static empty(value: unknown, flag = false, ...emptyValues: unknown[]): boolean {
    return (
      emptyValues.includes(value) ||
      value == null ||
      value === '' ||
      value === 0 ||
      value === false ||
      (flag && value === 'undefined')
    );
  }

  static overcome(value: unknown, ...candidates: unknown[]): boolean {
    return candidates.includes(value);
  }

  /** 11 characters from a leading 1 on. */
  static detectionTel(text: string): boolean {
    return text?.length === 11 && text.startsWith('1');
  }

  /** Rounded down, with leading zeros up to the width (1 to 10). */
  static formatUint(value: number, width = 1): string {
    return String(Math.floor(value)).padStart(Math.max(1, Math.min(10, width)), '0');
  }

  static lowercaseInitials(text: string, lower = true): string {
    const first = text.charAt(0);
    return (lower ? first.toLowerCase() : first.toUpperCase()) + text.slice(1);
  }

  /** Every occurrence, as plain text. */
  static replace(text: string, find?: string, replacement?: string): string {
    return text && find && replacement != null ? text.replaceAll(find, () => replacement) : text;
  }

  static override toString(value?: unknown): string {
    return value ? String(value) : '';
  }

  static trim(text: string, front = true, end = true): string {
    if (!text) return text;
    const rest = front ? text.trimStart() : text;
    return end ? rest.trimEnd() : rest;
  }

  /** "YYYY-MM-DD" in local time. */
  static getTime(date: Date | ''): string {
    return date ? DateTextUtil.format(date, 'YYYY-MM-DD') : '';
  }

  /** The first number written in a text, as text. */
  static getNumber(text: string, kind: number = StringUtil.NUMBER_TYPE): string {
    const pattern =
      kind === StringUtil.NUMBER_TYPE_NEGATIVE
        ? /-?\d+(\.\d+)?/
        : kind === StringUtil.NUMBER_TYPE_INTEGER
          ? /\d+/
          : /\d+(\.\d+)?/;
    return pattern.exec(text)?.[0] ?? '';
  }
}

const isDigitLike = (char?: string): boolean => char !== undefined && !Number.isNaN(Number(char));
