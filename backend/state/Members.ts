import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import type { DemoAccount } from '../demo/DemoStore';
import { Refusal } from '../http/Refusal';
import type { Clock } from './Clock';

export interface Member extends DemoAccount {
  readonly store_id: string;
  readonly store_name: string;
}

interface Secret {
  readonly salt: Buffer;
  readonly hash: Buffer;
}

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

const LOCK_AFTER = 5;
const LOCK_SECONDS = 60;

/** Who may sign in. */
export class Members {
  private readonly failures = new Map<string, { count: number; until: number }>();

  private constructor(
    private readonly byName: ReadonlyMap<string, Member>,
    private readonly secret: Secret,
    private readonly clock: Clock,
  ) {}

  /** @param password of all of them, a setting of the program */
  static async create(members: readonly Member[], password: string, clock: Clock): Promise<Members> {
    const salt = randomBytes(16);
    const secret = { salt, hash: await derive(password, salt, 32) };
    return new Members(new Map(members.map((member) => [member.name, member])), secret, clock);
  }

  find(name: string): Member | undefined {
    return this.byName.get(name);
  }

  /** A name that doesn't exist takes as long, and is locked as soon, as a wrong password. */
  async signIn(name: string, password: string): Promise<Member> {
    const now = this.clock.now();
    const last = this.failures.get(name);
    const count = last && last.until > now ? last.count : 0;
    if (count >= LOCK_AFTER) throw new Refusal('密码错误次数过多，请稍后再试');

    // Counted before the slow part: attempts side by side are attempts in a row.
    if (this.failures.size > 10_000) this.failures.clear();
    this.failures.set(name, { count: count + 1, until: now + LOCK_SECONDS });
    const right = timingSafeEqual(await derive(password, this.secret.salt, 32), this.secret.hash);
    const member = this.byName.get(name);
    if (!right || !member) throw new Refusal('用户名或密码错误');
    this.failures.delete(name);
    return member;
  }

  unlock(): void {
    this.failures.clear();
  }
}
