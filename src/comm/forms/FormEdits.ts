import { pick } from '@edit/framework/records/pick';

/** What is chosen along with another field. */
const CHOSEN_WITH: Readonly<Record<string, string>> = { area_arr: 'area_info', user_name: 'clerk_id' };
/** Nobody reads these; their names stand in another field. */
const CODES: ReadonlySet<string> = new Set(['area_arr', 'clerk_id']);

/** Texts by their field. */
type Texts = Readonly<Record<string, readonly string[]>>;

export type Replaced = { readonly [name: `old_${string}`]: string };

/** What the user has changed in a form, and what they know to have stood there. */
export type FormChanges<T> = Partial<T> & { readonly over?: Texts };

/**
 * Fills the fields of a form from its record, and knows what was changed in them. Lists may be hours old, and servers take
 * all fields: a form is filled again from the record as it is now before it is sent, so that it undoes nobody's changes.
 */
export class FormEdits<T extends object> {
  /** As it was filled in last. */
  private record: T | null = null;
  private readonly changed = new Set<string>();
  /** What the user has seen in the record, or has sent: it may have arrived, though no answer came. Else others wrote it. */
  private known: Texts = {};

  constructor(private readonly fields: T) {}

  /** @param values those of the record. What the user has changed since the form was opened stays */
  fill(values: T): void {
    const { changed, fields } = this;
    // One that was changed stays so when it is changed back: its first value may have been sent, and have arrived.
    for (const key of this.changedKeys) changed.add(key);
    for (const key of keysOf(values)) {
      if (changed.has(key)) continue;
      fields[key] = values[key];
      this.known = { ...this.known, [key]: [String(values[key])] };
    }
    this.record = { ...values };
  }

  /**
   * Once the form is filled for the last time before it is sent.
   * @returns what others have written since, and the form would write over. It is told once
   */
  takeOthers(): string[] {
    const others: string[] = [];
    for (const key of this.changedKeys) {
      const [now, next] = [String(this.record![key]), String(this.fields[key])];
      const known = this.known[key] ?? [];
      if (!CODES.has(key) && ![...known, next].includes(now)) others.push(now);
      this.known = { ...this.known, [key]: [...new Set([...known, now, next])] };
    }
    return others;
  }

  /** What the user has changed, to be kept: all else is the record's, and may be another by the time it is offered. */
  get contents(): FormChanges<T> {
    const keys = this.changedKeys;
    return { ...pick(this.fields, ...keys), ...(keys.length && { over: pick(this.known, ...keys) }) } as FormChanges<T>;
  }

  /** @param changes as they were kept. Others may have written since over what stood there before */
  restore({ over, ...changes }: FormChanges<T>): void {
    Object.assign(this.fields, changes);
    this.known = { ...this.known, ...over };
  }

  /** @param changes as they were kept. They may have arrived without an answer: then the record has them all */
  has({ over: _over, ...changes }: FormChanges<T>): boolean {
    const kept = changes as Partial<T>;
    return keysOf(kept).every((key) => CODES.has(key) || String(this.fields[key]) === String(kept[key]));
  }

  /** What the user found where they have changed something. The record may be without it by now, though no answer came. */
  get replaced(): Replaced {
    return Object.fromEntries(this.changedKeys.map((key) => [`old_${key}`, this.known[key]?.[0] ?? '']));
  }

  /** The fields as the user has found them: whom a form was about before they typed another name over it. */
  get found(): T {
    const found = this.changedKeys.map((key) => [key, this.known[key]?.[0] ?? '']);
    return { ...this.fields, ...Object.fromEntries(found) };
  }

  /** Also what was sent without an answer, and may stand in the record by now. */
  get changedKeys(): (keyof T & string)[] {
    const { changed, fields, record } = this;
    const isChanged = (key: string): boolean =>
      changed.has(key) || (record !== null && String(fields[key as keyof T]) !== String(record[key as keyof T]));
    return keysOf(fields).filter((key) => isChanged(CHOSEN_WITH[key] ?? key));
  }
}

const keysOf = <T extends object>(values: T): (keyof T & string)[] => Object.keys(values) as (keyof T & string)[];
