import type { Fields } from '../http/Fields';
import { Refusal } from '../http/Refusal';
import type { Member } from './Members';
import type { StoredRecord } from './readers';

/**
 * Who changes a record, and when: always later than the last time, also within the same second. Clients are told of it as
 * `edit_time`, and may send that back as `base_time`: what began with an older record is refused then, since it would undo
 * what others have written. Without it a change replaces whatever it names.
 * @param row none for a new one
 * @param what it is, for the user
 */
export function editOf(
  row: { readonly created: number; readonly record: string } | undefined,
  { truename }: Member,
  now: number,
  what: string,
  fields?: Fields,
): { edit_name: string; edit_time: number } {
  if (!row) return { edit_name: truename, edit_time: now };
  const { edit_name, edit_time = row.created } = JSON.parse(row.record) as StoredRecord;
  const last = Number(edit_time);
  if (last > (fields?.number('base_time') ?? Infinity))
    throw new Refusal(`${edit_name} 已修改并保存了该${what}`, 400, { edit_time: last, edit_name });
  return { edit_name: truename, edit_time: Math.max(now, last + 1) };
}
