import { randomBytes } from 'node:crypto';
import type { Clock } from '../Clock';
import type { Db } from '../Db';
import { hashOf } from './hashOf';
import type { Member, Members } from './Members';

const LIFE = 7 * 24 * 3600;
/** Prolonging at every call would write at every call. */
const PROLONG_EVERY = 3600;

const PROVED_FOR = 600;

/** Signed-in members, each in one store, by the hash of their key. */
export class Sessions {
  constructor(
    private readonly db: Db,
    private readonly members: Members,
    private readonly clock: Clock,
  ) {}

  /** The new session's key. */
  open(member: Member): string {
    const key = randomBytes(32).toString('hex');
    const now = this.clock.now();
    this.db.run('DELETE FROM session WHERE expires <= ?', now);
    this.db.insert('session', {
      hash: hashOf(key),
      member: member.id,
      store_id: member.store_id,
      expires: now + LIFE,
    });
    return key;
  }

  find(key: string): Member | undefined {
    const now = this.clock.now();
    const hash = hashOf(key);
    const session = this.db.get<{ member: number; store_id: string; expires: number }>(
      'SELECT member, store_id, expires FROM session WHERE hash = ? AND expires > ?',
      hash,
      now,
    );
    if (session && session.expires < now + LIFE - PROLONG_EVERY) {
      this.db.run('UPDATE session SET expires = ? WHERE hash = ?', now + LIFE, hash);
    }
    return session && this.members.find(session.member, session.store_id);
  }

  /** The member has shown to hold the phone whose number is known. */
  prove(key: string): void {
    this.db.run('UPDATE session SET proved = ? WHERE hash = ?', this.clock.now(), hashOf(key));
  }

  isProved(key: string): boolean {
    const since = this.clock.now() - PROVED_FOR;
    return this.db.get('SELECT 1 FROM session WHERE hash = ? AND proved > ?', hashOf(key), since) !== undefined;
  }

  /** @param name of a member, or "" for all */
  close(name: string): void {
    this.db.run("DELETE FROM session WHERE ? = '' OR member = (SELECT id FROM member WHERE name = ?)", name, name);
  }
}
