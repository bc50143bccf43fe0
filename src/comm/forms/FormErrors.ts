import { assign } from '@edit/framework/records/assign';
import { isMobile } from '@shared/people/isMobile';

/** What a text must pass, and what the form says when it doesn't. */
export type Rule = readonly [isValid: (text: string) => boolean, message: string];
export type Rules<T> = { readonly [K in keyof T]?: readonly Rule[] };

/** Of a remark, in characters. The sizes of a whole house may be pasted into it. */
export const REMARK = 1000;

export const isFilled = (text: string): boolean => text.trim() !== '';

/** A mobile number without the blanks, marks and country code that address books write it with. */
export function tidyMobile(text: string): string {
  const number = text.replace(/[\s\p{Cf}-]/gu, '').replace(/^(\+|00)?86/, '');
  return isMobile(number) ? number : text;
}

/** Until the element that took the focus has got its click, in ms. */
const PRESS = 200;

/** The messages under a form's fields. */
export class FormErrors<T extends object> {
  texts: { [K in keyof T]?: string } = {};
  /** Number of restarts of the form. */
  private start = 0;

  constructor(private readonly rules: Rules<T>) {}

  /** Shows what is wrong with a field, or nothing. */
  check(fields: T, key: keyof T): boolean {
    const broken = this.rules[key]?.find(([isValid]) => !isValid(String(fields[key] ?? '')));
    this.texts[key] = broken?.[1] ?? '';
    return !broken;
  }

  /** Checks a field that the user has left, after their next press: a message moves the rows below the finger. */
  leave(fields: T, key: keyof T): void {
    const { start } = this;
    setTimeout(() => start === this.start && this.check(fields, key), PRESS);
  }

  checkAll(fields: T): boolean {
    const keys = Object.keys(this.rules) as (keyof T)[];
    return keys.filter((key) => !this.check(fields, key)).length === 0;
  }

  /** Puts what was picked into the fields, and checks those again that had a message. */
  take(fields: T, choice: Partial<T>): void {
    assign(fields, choice);
    for (const key of Object.keys(choice) as (keyof T)[]) if (this.texts[key]) this.check(fields, key);
  }

  clear(): void {
    this.start++;
    this.texts = {};
  }
}
