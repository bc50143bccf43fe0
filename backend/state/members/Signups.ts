import { randomBytes } from 'node:crypto';
import { Refusal } from '../../calls/Refusal';
import type { Clock } from '../Clock';
import type { Db } from '../Db';
import type { StoredRecord } from '../readers';
import { hashPassword, isPassword, type Members } from './Members';

const WAITING = 4;
const APPROVED = 1;
const CANCELLED = 0;

interface Row {
  readonly id: string;
  readonly name: string;
  readonly truename: string;
  readonly mobile: string;
  readonly salt: Buffer;
  readonly hash: Buffer;
  readonly store: string;
  readonly created: number;
  readonly state: number;
}

export interface SignUp {
  readonly name: string;
  readonly truename: string;
  readonly mobile: string;
  readonly password: string;
  /** Of the new store. */
  readonly store: StoredRecord;
}

/** Stores that ask to join. */
export class Signups {
  /** @param wait how long the firm takes to agree, in seconds; Infinity leaves all waiting */
  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    private readonly members: Members,
    private readonly wait: number,
  ) {}

  /** @returns an id that nobody else can guess: it answers how the request stands */
  async add({ mobile, name, password, store, truename }: SignUp): Promise<string> {
    if (!this.members.isFree(name)) throw new Refusal('用户名已被注册');
    const known = await this.findWaiting(name, mobile, password);
    if (known) return known;
    const id = randomBytes(16).toString('hex');
    const { hash, salt } = await hashPassword(password);
    const created = this.clock.now();
    this.db.insert('signup', { id, name, truename, mobile, salt, hash, store: JSON.stringify(store), created });
    return id;
  }

  /** Finds a request that was made before without an answer: its name would count as taken. */
  private findWaiting(name: string, mobile: string, password: string): Promise<string | undefined> {
    return this.findWith(password, 'name = ? AND mobile = ?', name, mobile);
  }

  /** Whether the firm hasn't decided yet on a store whose owner signs in. @param name or the number of the phone */
  async isUnderReview(name: string, password: string): Promise<boolean> {
    return (await this.findWith(password, '(name = ? OR mobile = ?)', name, name)) !== undefined;
  }

  /** The latest one that waits, and has this password. */
  private async findWith(password: string, condition: string, ...values: string[]): Promise<string | undefined> {
    const query = `SELECT * FROM signup WHERE state = ? AND ${condition} ORDER BY created DESC LIMIT 3`;
    for (const row of this.db.all<Row>(query, WAITING, ...values)) if (await isPassword(password, row)) return row.id;
    return undefined;
  }

  find(id: string): { state: number; name: string } | undefined {
    this.decide();
    return this.db.get<Row>('SELECT state, name FROM signup WHERE id = ?', id);
  }

  /** Lets in stores that have waited long enough, unless their name was taken meanwhile. */
  decide(): void {
    if (this.wait === Infinity) return;
    const due = this.db.all<{ id: string }>(
      'SELECT id FROM signup WHERE state = ? AND created <= ? ORDER BY created',
      WAITING,
      this.clock.now() - this.wait,
    );
    for (const { id } of due) {
      this.db.transaction(() => {
        const request = this.db.get<Row>('SELECT * FROM signup WHERE id = ?', id)!;
        const isFree = this.members.isFree(request.name);
        if (isFree) this.admit(request);
        this.db.run('UPDATE signup SET state = ? WHERE id = ?', isFree ? APPROVED : CANCELLED, id);
      });
    }
  }

  private admit({ hash, mobile, name, salt, store, truename }: Row): void {
    // A phone number signs in one member. If another one has it, the new one signs in by name.
    const ownMobile = this.members.isFree(mobile) ? mobile : '';
    const member = this.members.add({ name, truename, mobile: ownMobile, salt, hash });
    const record = { ...(JSON.parse(store) as StoredRecord), member_id: String(member) };
    const storeID = this.db.insert('store', { record: JSON.stringify(record) });
    this.members.addRole(member, {
      store_id: String(storeID),
      clerk_id: String(member),
      is_clerk: '1',
      is_f_order: '2',
    });
  }
}
