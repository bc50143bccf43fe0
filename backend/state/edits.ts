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
 * Notes who changes a record, and when: always later than the last time, also within the same second. Clients get the
 * time as `edit_time`, and may send it back as `base_time`. A change that began with an older record is then refused,
 * since it would undo what others have written.
 * @param row none for a new one
 * @param what it is, for the user
 * @param base the time that was sent back; without it nothing is refused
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
 * Refuses to delete a record, or to send it on, when others have changed it since the user has seen it.
 * @param what it is, for the user
 * @param base when the last of what they have seen was changed
 * @param parts what belongs to it
 */
export function requireSeen(row: Row, what: string, base = Infinity, parts: readonly StoredRecord[] = []): void {
  const unseen = [recordOf(row), ...parts].find(({ edit_time }) => Number(edit_time) > base);
  if (unseen) throw new Refusal(`${String(unseen.edit_name)} 已修改该${what}，请核对后重试`);
}
