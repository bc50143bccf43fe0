import { Refusal } from '../calls/Refusal';
import { recordOf } from './Db';
import type { Member } from './members/Members';
import type { StoredRecord } from './readers';

interface Row {
  readonly created: number;
  readonly record: string;
}

export const editTimeOf = (row: Row): number => Number(recordOf(row).edit_time ?? row.created);

/**
 * Who changes a record, and when: always later than the last time, also within the same second. Clients are told of it as
 * `edit_time`, and may send that back as `base_time`: what began with an older record is refused then, since it would undo
 * what others have written. Without it a change replaces whatever it names.
 * @param row none for a new one
 * @param what it is, for the user
 * @param base the time that was sent back
 */
export function editOf(
  row: Row | undefined,
  { truename }: Member,
  now: number,
  what: string,
  base = Infinity,
): { edit_name: string; edit_time: number } {
  if (!row) return { edit_name: truename, edit_time: now };
  const edit_time = editTimeOf(row);
  const { edit_name } = recordOf(row);
  if (edit_time > base) throw new Refusal(`${edit_name} 已修改并保存了该${what}`, 400, { edit_time, edit_name });
  return { edit_name: truename, edit_time: Math.max(now, edit_time + 1) };
}

/**
 * Who deletes a record, or sends it on, does that to what they have seen of it: what others have changed since they look at
 * first.
 * @param what it is, for the user
 * @param base when the last of what they have seen was changed
 * @param parts what belongs to it
 */
export function requireSeen(row: Row, what: string, base = Infinity, parts: readonly StoredRecord[] = []): void {
  const unseen = [recordOf(row), ...parts].find(({ edit_time }) => Number(edit_time) > base);
  if (unseen) throw new Refusal(`${String(unseen.edit_name)} 已修改该${what}，请核对后重试`);
}
