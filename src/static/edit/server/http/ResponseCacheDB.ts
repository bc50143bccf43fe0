import { Logger } from '@edit/framework/messages/Logger';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { flashvars } from '@edit/framework/session/flashvars';
import { HAS_DATABASES } from '@edit/framework/session/openDatabase';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { askRevision } from './askRevision';
import { BrowserReplyStore, MemoryReplyStore, type ReplyStore } from './ReplyStore';
import type { Fields } from './request';

/** How long, in ms, a page doesn't ask again whether its catalog is up to date. */
const FRESH = 10 * 60_000;

/**
 * The part of a revision that plans depend on. In "41f0-3" the number at the end counts changes of the member's
 * favourites and of the library's models; other servers send the time of the last change.
 */
const catalogOf = (revision: string): string => revision.replace(/^([^-]+)-\d+$/, '$1');

/** Keeps what the servers say of the store's catalog until the catalog changes. What can't be read or written isn't kept. */
export class ResponseCacheDB {
  static readonly DB_NAME = 'cache';
  static readonly STORE_NAME = 'store';
  /** Stands in the keys for the session, so that all users of a store share its replies. */
  static storeId = '';
  private static shared: ResponseCacheDB | null = null;

  private checked = '';
  /** What the records of this page belong to, and when the server was last asked for it. */
  private revision: string | null = null;
  private asked = 0;
  /** Lookups wait for it: they must not find what is out of date. */
  private checking: Promise<boolean> = Promise.resolve(false);

  constructor(
    private readonly store: ReplyStore = HAS_DATABASES
      ? new BrowserReplyStore(ResponseCacheDB.DB_NAME, ResponseCacheDB.STORE_NAME)
      : new MemoryReplyStore(),
  ) {}

  static get instance(): ResponseCacheDB {
    return (ResponseCacheDB.shared ??= new ResponseCacheDB());
  }

  static set instance(cache: ResponseCacheDB) {
    ResponseCacheDB.shared = cache;
  }

  /** What was asked, without the session key and without the time that some add to be answered anew. */
  static urlToKey(url: string, fields?: Fields | null): string {
    const pairs = Object.entries(fields ?? {}).map(([name, value]) =>
      name === 'key' ? `store_id=${ResponseCacheDB.storeId}` : `${name}=${value}`,
    );
    return (pairs.length ? `${url}?${pairs.join('&')}` : url).replace(/\?time=\d+/, '');
  }

  /**
   * Asks the store's server whether its catalog has changed: once for each server and store.
   * @returns whether it has answered
   */
  init(clear = false): Promise<boolean> {
    if (clear) this.clear();
    const host = flashvars.erpHost;
    if (!host || host === 'null') return Promise.resolve(false);
    ResponseCacheDB.storeId = StorageUtil.local.getItem('store_id') || flashvars.store_id;
    const subject = `${host} ${ResponseCacheDB.storeId}`;
    if (this.checked !== subject) {
      this.checked = subject;
      this.checking = this.check(host).catch((error: unknown) => {
        Logger.log(error);
        this.checked = '';
        return false;
      });
    }
    return this.checking;
  }

  private async check(host: string): Promise<boolean> {
    const revision = await this.ask(host);
    if (revision === null) {
      this.checked = ''; // nothing is known yet: the user may first have to sign in
      return true;
    }
    this.revision = revision;
    // The revision stands beside the replies that belong to it, so that the two can't get out of step.
    const place = `refreshTime ${host}`;
    const known = await this.store.get(place);
    if (known !== revision) {
      await this.store.clear(known === undefined ? host : '');
      await this.store.put(place, revision);
    }
    return true;
  }

  private ask(host: string): Promise<string | null> {
    this.asked = Date.now();
    return askRevision(host);
  }

  /** Whether the catalog is another one than this page works with. The user is told again after a while. */
  async isOutdated(): Promise<boolean> {
    const { asked, revision: known } = this;
    if (known === null || Date.now() - asked < FRESH) return false;
    try {
      const revision = await this.ask(flashvars.erpHost);
      return revision !== null && catalogOf(revision) !== catalogOf(known);
    } catch (error) {
      Logger.log(error);
      return false;
    }
  }

  fetch(url: string, fields?: Fields | null): Promise<unknown> {
    return this.fetchByKey(ResponseCacheDB.urlToKey(url, fields));
  }

  save(url: string, fields: Fields | null | undefined, value: unknown): void {
    this.saveByKey(ResponseCacheDB.urlToKey(url, fields), value);
  }

  /** A copy of the caller's own, or nothing. */
  async fetchByKey(key: string): Promise<unknown> {
    await this.checking;
    try {
      return (await this.store.get(key)) ?? null;
    } catch (error) {
      Logger.log(error);
      return null;
    }
  }

  /** The value may change afterwards. */
  saveByKey(key: string, value: unknown): void {
    this.store.put(key, cloneJson(value)).catch((error: unknown) => Logger.log(error));
  }

  clear(): void {
    this.store.clear('').catch((error: unknown) => Logger.log(error));
  }
}
