import { createHash, randomBytes } from 'node:crypto';
import type { Clock } from './Clock';
import type { Db } from './Db';
import type { Member, Members } from './Members';

const LIFE = 7 * 24 * 3600;
/** Prolonging at every call would write at every call. */
const PROLONG_EVERY = 3600;

const hashOf = (key: string): string => createHash('sha256').update(key).digest('hex');

/** Signed-in members by the hash of their key. */
export class Sessions {
  constructor(
    private readonly db: Db,
    private readonly members: Members,
    private readonly clock: Clock,
  ) {}

  /** The new session's key. */
  open(member: Member): string {
    const key = randomBytes(32).toString('hex');
    this.db.run('DELETE FROM session WHERE expires <= ?', this.clock.now());
    this.db.run('INSERT INTO session VALUES (?, ?, ?)', hashOf(key), member.name, this.clock.now() + LIFE);
    return key;
  }

  find(key: string): Member | undefined {
    const now = this.clock.now();
    const hash = hashOf(key);
    const session = this.db.get<{ member: string; expires: number }>(
      'SELECT member, expires FROM session WHERE hash = ? AND expires > ?',
      hash,
      now,
    );
    if (session && session.expires < now + LIFE - PROLONG_EVERY) {
      this.db.run('UPDATE session SET expires = ? WHERE hash = ?', now + LIFE, hash);
    }
    return session && this.members.find(session.member);
  }

  /** @param name of a member, or "" for all */
  close(name: string): void {
    this.db.run("DELETE FROM session WHERE member = ? OR ? = ''", name, name);
  }
}
