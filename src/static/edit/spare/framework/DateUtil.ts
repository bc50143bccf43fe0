/*
 * Compares, copies and formats dates in local time. The comparisons first pass both dates through
 * validate; compareDate throws on a bad one, while compareTime and compare rank it through
 * compareValidity.
 */
import { NoInstance } from '@edit/framework/core/NoInstance';
import { ArgumentDateError } from '@edit/framework/errors/errors';
import { MathUtil } from '@edit/geometry/MathUtil';

type MaybeDate = Date | null | undefined;

export class DateUtil extends NoInstance {
  static validate(date: MaybeDate): date is Date {
    // A Date made from unreadable text is still a Date, but its time is NaN.
    return date instanceof Date && !Number.isNaN(date.getTime());
  }

  /** By the day. */
  static compareDate(a: MaybeDate, b: MaybeDate): number {
    if (!DateUtil.validate(a) || !DateUtil.validate(b)) throw new ArgumentDateError();
    // A later part counts only when the earlier ones are equal, since 0 lets the next comparison
    // run.
    return (
      MathUtil.compare(a.getFullYear(), b.getFullYear()) ||
      MathUtil.compare(a.getMonth(), b.getMonth()) ||
      MathUtil.compare(a.getDate(), b.getDate())
    );
  }

  /** By the time of day, to the second; an invalid date comes first. */
  static compareTime(a: MaybeDate, b: MaybeDate): number {
    if (!DateUtil.validate(a) || !DateUtil.validate(b)) return compareValidity(a, b);
    return (
      MathUtil.compare(a.getHours(), b.getHours()) ||
      MathUtil.compare(a.getMinutes(), b.getMinutes()) ||
      MathUtil.compare(a.getSeconds(), b.getSeconds())
    );
  }

  static compare(a: MaybeDate, b: MaybeDate): number {
    if (!DateUtil.validate(a) || !DateUtil.validate(b)) return compareValidity(a, b);
    return MathUtil.compare(a.getTime(), b.getTime());
  }

  /** The same date to the second. */
  static clone(date: MaybeDate): Date | undefined {
    // Cuts the milliseconds: 1999 becomes 1000.
    return date ? new Date(Math.floor(date.getTime() / 1000) * 1000) : undefined;
  }

  /** The week of the month that holds the date, from 1. @param firstWeekday 0 is Sunday */
  static getWeekOfMonth(date: Date, firstWeekday = 0): number {
    const first = new Date(date.getFullYear(), date.getMonth(), 1).getDay();
    // Days of the first week that belong to the previous month. With a month starting on Friday
    // (5) and weeks on Monday (1) it is 4, so the 3rd gives floor(6 / 7) + 1 = 1 and the 4th gives
    // floor(7 / 7) + 1 = 2.
    const daysBefore = (first - firstWeekday + 7) % 7;
    return Math.floor((date.getDate() - 1 + daysBefore) / 7) + 1;
  }

  /** "2024-03-05 14:07:09" as "2024/03/05 14:07:09 GMT". */
  static convertDateStr(text: string): string {
    const [day = '', time = ''] = text.split(' ');
    return DateUtil.format('{0} {1} {2}', day.replaceAll('-', '/'), time, 'GMT');
  }

  static format(template: string, ...values: unknown[]): string {
    // A tag without a value stays in the text as it is.
    return template.replace(/\{(\d+)\}/g, (tag, place: string) => String(values[Number(place)] ?? tag));
  }
}

/**
 * Valid counts 1 and invalid 0, so invalid against valid gives -1 and two invalid dates are equal.
 */
const compareValidity = (a: MaybeDate, b: MaybeDate): number =>
  Number(DateUtil.validate(a)) - Number(DateUtil.validate(b));
