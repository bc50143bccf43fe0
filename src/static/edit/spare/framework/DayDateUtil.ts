import { StringUtil } from '@edit/framework/utils/StringUtil';

export class DayDateUtil {
  /** "YYYY-MM-DD", as order lists send their days; "" without a date. */
  static getYMD(date?: Date | null): string {
    return date ? StringUtil.getTime(date) : '';
  }
}
