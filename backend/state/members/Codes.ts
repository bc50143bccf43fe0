import { randomInt } from 'node:crypto';
import { isMobile } from '../../../src/shared/people/isMobile';
import { Refusal } from '../../calls/Refusal';
import type { Clock } from '../Clock';
import type { Db } from '../Db';

const VALID = 5 * 60;
const TRIES = 5;
const PAUSE = 60;
const HOUR = 3600;
const AN_HOUR = 5;

interface Row {
  readonly id: number;
  readonly code: string;
  readonly sent: number;
  readonly tries: number;
}

/** Codes that would go out as text messages: here the program says them itself. */
export class Codes {
  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    private readonly say: (text: string) => void,
  ) {}

  /** @returns 200 when it is on its way, 502 after too many, 503 for a number that can't be one */
  send(mobile: string): number {
    if (!isMobile(mobile)) return 503;
    const now = this.clock.now();
    const { last, n } = this.db.get<{ last: number | null; n: number }>(
      'SELECT max(sent) AS last, count(*) AS n FROM code WHERE mobile = ? AND sent > ?',
      mobile,
      now - HOUR,
    )!;
    if (n >= AN_HOUR || (last ?? 0) > now - PAUSE) return 502;
    const code = String(randomInt(1_000_000)).padStart(6, '0');
    this.db.run('DELETE FROM code WHERE sent <= ?', now - HOUR);
    this.db.insert('code', { mobile, code, sent: now });
    this.say(`Code for ${mobile}: ${code}`);
    return 200;
  }

  /** Refuses a wrong or late code. A right one stays valid for the next step. Not inside a transaction: tries count. */
  check(mobile: string, code: string): void {
    const last = this.newest(mobile);
    const isOpen = last && last.sent > this.clock.now() - VALID && last.tries < TRIES;
    if (isOpen && last.code === code) return;
    if (isOpen) this.db.run('UPDATE code SET tries = tries + 1 WHERE id = ?', last.id);
    throw new Refusal('验证码错误或已过期');
  }

  useUp(mobile: string): void {
    this.db.run('UPDATE code SET tries = ? WHERE mobile = ?', TRIES, mobile);
  }

  newest(mobile: string): Row | undefined {
    return this.db.get<Row>('SELECT * FROM code WHERE mobile = ? ORDER BY id DESC', mobile);
  }
}
