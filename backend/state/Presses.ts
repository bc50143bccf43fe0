import type { Clock } from './Clock';
import type { Db } from './Db';
import type { Member } from './members/Members';

/** How long a press is known, in seconds. */
const LIFE = 24 * 3600;

/**
 * The answer to each press of a button. Browsers repeat a request by themselves when the connection closes before its
 * answer, and people press again: both get the first answer, and nothing is done twice.
 */
export class Presses {
  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
  ) {}

  answerTo({ id }: Member, call: string, press: string): string | undefined {
    return this.db.get<{ answer: string }>(
      'SELECT answer FROM press WHERE member = ? AND call = ? AND id = ? AND time > ?',
      id,
      call,
      press,
      this.clock.now() - LIFE,
    )?.answer;
  }

  /** To be kept in the transaction of the change itself: there is never one without the other. */
  keep({ id }: Member, call: string, press: string, answer: string): void {
    const now = this.clock.now();
    this.db.run('DELETE FROM press WHERE time <= ?', now - LIFE);
    this.db.insert('press', { member: id, call, id: press, time: now, answer });
  }
}
