import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';
import type { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import type { DemoAccount } from '../../demo/DemoStore';
import type { Clock } from '../Clock';
import type { Db } from '../Db';
import { hashOf } from './hashOf';

/** Somebody with the rights they have in one store. */
export interface Member extends Required<DemoAccount> {
  /** Stays when the name changes. */
  readonly id: number;
}

export interface Secret {
  readonly salt: Buffer;
  readonly hash: Buffer;
}

interface Known extends Partial<Secret> {
  readonly id: number;
}

/** Refuses a sign-in. The user may try again. */
export class WrongPassword extends Refusal {
  constructor() {
    super('用户名或密码错误');
  }
}

const hash = promisify<string, Buffer, number, Buffer>(scrypt);
/** The last work of each of two threads. The other two stay free for reading files and packing replies. */
const busy: Promise<unknown>[] = [Promise.resolve(), Promise.resolve()];

function derive(password: string, salt: Buffer): Promise<Buffer> {
  const result = busy.shift()!.then(() => hash(password, salt, 32));
  busy.push(result.catch(() => undefined));
  return result;
}

export async function hashPassword(password: string): Promise<Secret> {
  const salt = randomBytes(16);
  return { salt, hash: await derive(password, salt) };
}

export function newSecret(password: string): Promise<Secret> {
  if (!password) throw new Refusal('请输入密码');
  return hashPassword(password);
}

export async function isPassword(password: string, { salt, hash }: Secret): Promise<boolean> {
  return timingSafeEqual(await derive(password, Buffer.from(salt)), Buffer.from(hash));
}

const LOCK_AFTER = 5;
const LOCK_SECONDS = 60;

/** Leads the store, and all that belongs to it. */
export const isLeader = (member: Member): boolean => member.is_clerk === '1';

/** Whether the member may change an order or a plan. @param clerk_id of the one who looks after it */
export const isEntitled = (member: Member, { clerk_id }: { readonly clerk_id: string }): boolean =>
  isLeader(member) || (clerk_id !== '' && clerk_id === member.clerk_id);

/** Of the demo's own members; all others come behind them. */
const FIRST_ID = 901;
const LAST_ID = 1000;

const SELECT = `SELECT member.id, name, truename, mobile, wx_name, is_allowapp,
  store_id, clerk_id, is_clerk, is_f_order, lock_customer, is_storeorder
  FROM member JOIN role ON role.member = member.id`;

/** Who may sign in, and as what. */
export class Members {
  private readonly failures = new Map<number | string, { count: number; until: number }>();

  /** @param secret of all members without a password of their own, a setting of the program */
  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    private readonly secret: Secret,
    private readonly demo: { readonly accounts: readonly DemoAccount[]; readonly store: { store_id?: unknown } },
  ) {}

  /** Adds the demo's accounts that the database has never had. */
  stock(): void {
    const { accounts, store } = this.demo;
    const names = [...new Set(accounts.map(({ name }) => name))];
    this.db.transaction(() => {
      for (const [i, name] of names.entries()) {
        const id = FIRST_ID + i;
        if (this.db.get('SELECT id FROM member WHERE id = ? OR name = ?', id, name)) continue;
        const roles = accounts.filter((account) => account.name === name);
        const { truename, mobile, is_allowapp, wx_name = '' } = roles[0]!;
        this.db.insert('member', { id, name, truename, mobile, wx_name, is_allowapp });
        for (const role of roles) this.addRole(id, { store_id: String(store.store_id), ...role });
      }
      this.db.startIDs('member', LAST_ID);
    });
  }

  /** Adds a member without a role in any store. @returns their id */
  add({ hash, mobile, name, salt, truename }: Secret & Pick<DemoAccount, 'name' | 'truename' | 'mobile'>): number {
    return this.db.insert('member', { name, truename, mobile, is_allowapp: '1', salt, hash });
  }

  /** Whether a name or a number can be given to a member. Either serves to sign in, so it must be no other's. */
  isFree(name: string, except = 0): boolean {
    return !this.db.get('SELECT id FROM member WHERE (name = ?1 OR mobile = ?1) AND id != ?2', name, except);
  }

  addRole(
    member: number,
    role: Pick<Member, 'store_id' | 'clerk_id' | 'is_clerk' | 'is_f_order'> & Partial<Member>,
  ): void {
    const { store_id, clerk_id, is_clerk, is_f_order, lock_customer = '1', is_storeorder = '1' } = role;
    this.db.insert('role', { member, store_id, clerk_id, is_clerk, is_f_order, lock_customer, is_storeorder });
  }

  find(id: number, storeID: string): Member | undefined {
    return this.db.get<Member>(`${SELECT} WHERE member.id = ? AND store_id = ?`, id, storeID);
  }

  /** Everybody who works for a store, those who lead it first. */
  staff(storeID: string): Member[] {
    return this.db.all<Member>(`${SELECT} WHERE store_id = ? ORDER BY is_clerk, member.id`, storeID);
  }

  /**
   * The member that a form gives a plan or an order to; undefined if it stays with its clerk. An empty id means the
   * store itself, and so the first of those who lead it.
   */
  assign(member: Member, fields: Fields, current: string): Member | undefined {
    const id = fields.id('clerk_id');
    if (!fields.has('clerk_id') || id === current || id === 'all') return undefined;
    const staff = this.staff(member.store_id);
    if (!id && staff.some((known) => known.clerk_id === current && known.is_clerk === '1')) return undefined;
    if (member.is_clerk !== '1') {
      // Clerks can't change the field, and some forms send it empty.
      if (!id) return undefined;
      throw new Refusal('没有权限更换业务员');
    }
    const chosen = id ? staff.find((known) => known.clerk_id === id) : staff[0];
    if (!chosen) throw new Refusal('业务员不存在');
    if (id && chosen.is_allowapp !== '1') throw new Refusal(`业务员“${chosen.truename}”的账号已停用，请选择其他业务员`);
    return chosen;
  }

  /**
   * Signs a member in. An unknown name takes as long, and is locked as soon, as a wrong password.
   * @param name or the number of the mobile phone
   * @returns what the member is in each of their stores
   */
  async signIn(name: string, password: string): Promise<readonly Member[]> {
    const known = this.db.get<Known>(
      `SELECT id, salt, hash FROM member WHERE name = ?1 OR (mobile = ?1 AND mobile != '') ORDER BY name = ?1 DESC`,
      name,
    );
    await this.check(known, password, name);
    return this.db.all<Member>(`${SELECT} WHERE member.id = ? ORDER BY store_id`, known!.id);
  }

  /** Refuses a password that isn't the member's. */
  async checkPassword({ id }: Member, password: string): Promise<void> {
    await this.check(this.db.get<Known>('SELECT id, salt, hash FROM member WHERE id = ?', id), password);
  }

  /** @param keep key of the session that goes on; all others of the member end */
  setPassword(id: number, { hash, salt }: Secret, keep = ''): void {
    this.db.transaction(() => {
      this.db.run('UPDATE member SET salt = ?, hash = ? WHERE id = ?', salt, hash, id);
      this.db.run('DELETE FROM session WHERE member = ? AND hash != ?', id, keep && hashOf(keep));
    });
    this.failures.delete(id);
  }

  rename({ id }: Member, name: string, truename?: string): void {
    if (!name.trim() || name.length > 50) throw new Refusal('请输入用户名');
    if (!this.isFree(name, id)) throw new Refusal('用户名已被注册');
    this.db.run(
      'UPDATE member SET name = ?, truename = coalesce(?, truename) WHERE id = ?',
      name,
      truename || null,
      id,
    );
  }

  /** Gives the member a phone number, and takes it from others. */
  setMobile({ id }: Member, mobile: string): void {
    this.db.transaction(() => {
      this.db.run("UPDATE member SET mobile = '' WHERE mobile = ?", mobile);
      this.db.run('UPDATE member SET mobile = ? WHERE id = ?', mobile, id);
    });
  }

  /** Finds a store's leader or clerk by their phone. */
  byMobile(mobile: string, isClerk: string): number | undefined {
    return this.db.get<{ id: number }>(
      "SELECT id FROM member JOIN role ON member = id WHERE mobile = ? AND mobile != '' AND is_clerk = ?",
      mobile,
      isClerk,
    )?.id;
  }

  unlink({ id }: Member): void {
    this.db.run("UPDATE member SET wx_name = '' WHERE id = ?", id);
  }

  private async check(known: Known | undefined, password: string, name = ''): Promise<void> {
    const subject = known?.id ?? name;
    const now = this.clock.now();
    const last = this.failures.get(subject);
    const count = last && last.until > now ? last.count : 0;
    if (count >= LOCK_AFTER) throw new Refusal('密码错误次数过多，请稍后再试');

    // Counted before the password is checked, which takes time: others may be tried meanwhile.
    if (this.failures.size > 10_000) this.failures.clear();
    this.failures.set(subject, { count: count + 1, until: now + LOCK_SECONDS });
    const { salt, hash } = known?.salt && known.hash ? (known as Secret) : this.secret;
    const right = await isPassword(password, { salt, hash });
    if (!right || !known) throw new WrongPassword();
    this.failures.delete(subject);
  }

  /** Ids of the series that a member has marked. */
  favourites({ id }: Member): Set<string> {
    const rows = this.db.all<{ sys_id: string }>('SELECT sys_id FROM favourite WHERE member = ?', id);
    return new Set(rows.map(({ sys_id }) => sys_id));
  }

  choose({ id }: Member, seriesID: string, isFavourite: boolean): void {
    this.db.transaction(() => {
      const change = isFavourite
        ? 'INSERT OR IGNORE INTO favourite VALUES (?, ?)'
        : 'DELETE FROM favourite WHERE member = ? AND sys_id = ?';
      this.db.run(change, id, seriesID);
      this.db.run('UPDATE member SET choices = choices + 1 WHERE id = ?', id);
    });
  }

  unlock(): void {
    this.failures.clear();
  }
}
