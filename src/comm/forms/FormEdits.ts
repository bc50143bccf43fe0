import { pick } from '@edit/framework/records/pick';
import { whoseNotes } from '@shared/people/whoseNotes';

/** Fields that are chosen along with another one. */
const CHOSEN_WITH: Readonly<Record<string, string>> = { area_arr: 'area_info', user_name: 'clerk_id' };

/**
 * Fills the fields of a form from its record, and knows what the user has changed. Servers take all fields, and lists
 * may be hours old: so the record is loaded when the form opens, and again when others have changed it meanwhile.
 */
export class FormEdits<T extends object> {
  /** @param record as it was filled in last; null until then */
  constructor(
    private readonly fields: T,
    private record: T | null = null,
  ) {}

  /** @param values of the record. Fields that the user has changed stay */
  fill(values: T): void {
    Object.assign(this.fields, values, this.contents);
    this.record = { ...values };
  }

  /** What the user has changed. */
  get contents(): Partial<T> {
    return pick(this.fields, ...this.changedKeys) as Partial<T>;
  }

  /** @param changes all that differs from the record now */
  restore(changes: Partial<T>): void {
    Object.assign(this.fields, this.record, changes);
  }

  /** The notes below telephone and address, whose fields have these names. */
  notes(name: keyof T, tel: keyof T, address: keyof T): ReturnType<typeof whoseNotes> {
    const buyerOf = (from: T) => ({ name: String(from[name]), tel: String(from[tel]), address: String(from[address]) });
    return whoseNotes(this.record && buyerOf(this.record), buyerOf(this.fields));
  }

  get changedKeys(): (keyof T & string)[] {
    const { fields, record } = this;
    const isChanged = (key: string): boolean =>
      record !== null && String(fields[key as keyof T]) !== String(record[key as keyof T]);
    return keysOf(fields).filter((key) => isChanged(CHOSEN_WITH[key] ?? key));
  }
}

const keysOf = <T extends object>(values: T): (keyof T & string)[] => Object.keys(values) as (keyof T & string)[];
