import { pick } from '@edit/framework/records/pick';

/** What is chosen along with another field. */
const CHOSEN_WITH: Readonly<Record<string, string>> = { area_arr: 'area_info', user_name: 'clerk_id' };
/** Nobody reads these; their names stand in another field. */
const CODES: ReadonlySet<string> = new Set(['area_arr', 'clerk_id']);

/** What the user has changed in a form, and what stood there before. */
export type FormChanges<T> = Partial<T> & { readonly over?: Partial<T> };

/**
 * Fills the fields of a form from its record, and knows what was changed in them. Lists may be hours old, and servers take
 * all fields: a form is filled again from the record as it is now before it is sent, so that it undoes nobody's changes.
 */
export class FormEdits<T extends object> {
  /** As they were filled last. */
  private filled: Partial<T> | null = null;
  private readonly changed = new Set<PropertyKey>();
  /** The record as it was filled in last. */
  private record: Partial<T> = {};
  /** What went out last: it may have arrived, though no answer came. */
  private sent: Partial<T> = {};
  /** What others have written since, where the user has written, too. */
  private readonly others = new Map<string, string>();

  /** @param values those of the record. What the user has changed since the form was opened stays */
  fill(fields: T, values: T): void {
    const keys = Object.keys(values) as (keyof T & string)[];
    // One that was changed stays so when it is changed back: its first value may have been sent, and have arrived.
    for (const key of keys) if (this.isTyped(fields, key)) this.changed.add(key);
    for (const key of keys)
      if (!this.changed.has(CHOSEN_WITH[key] ?? key)) fields[key] = values[key];
      else if (!CODES.has(key)) this.compare(key, fields, values);
    this.filled = { ...fields };
    this.record = values;
  }

  private compare(key: keyof T & string, fields: T, values: T): void {
    const known = [this.record[key] ?? values[key], this.sent[key], fields[key]].map(String);
    if (!known.includes(String(values[key]))) this.others.set(key, String(values[key]));
  }

  /**
   * Once the form is filled for the last time before it is sent.
   * @returns what others have written since, and the form would write over. It is told once
   */
  takeOthers(fields: T): string[] {
    const texts = [...this.others.values()];
    this.others.clear();
    this.sent = { ...fields };
    return texts;
  }

  /** What the user has changed, to be kept: all else is the record's, and may be another by the time it is offered. */
  changesOf(fields: T): FormChanges<T> {
    const keys = Object.keys(fields) as (keyof T & string)[];
    const isChanged = (key: keyof T & string): boolean => this.changed.has(key) || this.isTyped(fields, key);
    const changes = keys.filter((key) => isChanged((CHOSEN_WITH[key] ?? key) as keyof T & string));
    const over = changes.length ? { over: pick(this.record, ...changes) } : {};
    return { ...pick(fields, ...changes), ...over } as FormChanges<T>;
  }

  /** @param changes as they were kept. Others may have written since over what stood there before */
  restore(fields: T, { over, ...changes }: FormChanges<T>): void {
    Object.assign(fields, changes);
    this.record = { ...this.record, ...over };
  }

  private isTyped(fields: T, key: keyof T): boolean {
    return this.filled !== null && String(fields[key]) !== String(this.filled[key]);
  }
}
