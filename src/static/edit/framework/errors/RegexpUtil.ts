import { ClassUtil } from '../core/ClassUtil';
import { NoInstance } from '../core/NoInstance';

/** Fills the tags of message templates. */
export class RegexpUtil extends NoInstance {
  /** "{$self}" and "{$self1}" take the first value, "{$self2}" the second; lists are joined by commas. */
  static replaceTag(template: string, ...values: unknown[]): string {
    return template.replace(/\{\$self(\d?)\}/g, (_tag, place: string) => textOf(values[Number(place || 1) - 1]));
  }

  static getTag(object: object, key: string): string {
    return String((object as Record<string, unknown>)[key]);
  }

  /** The text without its first and last character. */
  static removeBrace(text: string): string {
    return text.slice(1, -1);
  }
}

/** Classes and library objects are named, not printed. */
function textOf(value: unknown): string {
  const nameable = typeof value === 'function' || (typeof value === 'object' && value !== null && 'vid' in value);
  return nameable ? ClassUtil.getClassName(value) : String(value ?? '');
}
