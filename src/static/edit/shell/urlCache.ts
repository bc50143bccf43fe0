import { EventBus } from '@edit/framework/messages/EventBus';
import { Logger } from '@edit/framework/messages/Logger';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { askRevision } from '@edit/server/http/askRevision';
import type { Fields } from '@edit/server/http/request';
import { ResponseCacheDB } from '@edit/server/http/ResponseCacheDB';

/** Saves come in bursts; the storage is written once they have paused for so long, in ms. */
const PAUSE = 8000;

/** Replies that the pages keep in their storage, until the store's catalog changes. */
export class urlCache {
  static readonly id = StorageUtil.REPLIES;
  private static shared: urlCache | null = null;

  readonly max = 600;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private map = new Map(Object.entries(parseMap(StorageUtil.local.getItem(urlCache.id)) ?? {}));
  private lookups = 0;
  private hits = 0;

  static get instance(): urlCache {
    return (urlCache.shared ??= new urlCache());
  }

  /** Stands in the keys for the session, as in the other cache. */
  static get storeId(): string {
    return ResponseCacheDB.storeId;
  }

  static set storeId(id: string) {
    ResponseCacheDB.storeId = id;
  }

  static urlToKey(url: string, fields?: Fields | null): string {
    return ResponseCacheDB.urlToKey(url, fields);
  }

  /**
   * Empties the cache when the catalog has changed. It keeps a revision of its own, so that both caches notice the
   * change.
   * @returns whether the server has answered
   */
  async init(): Promise<boolean> {
    const { local } = StorageUtil;
    if (!flashvars.erpHost) return false;
    urlCache.storeId = local.getItem('store_id') || flashvars.store_id;
    try {
      const revision = await askRevision(flashvars.erpHost);
      if (revision !== null && revision !== local.getItem('refreshTime')) {
        StorageUtil.keep('refreshTime', revision);
        this.clear();
      }
      return true;
    } catch (error) {
      Logger.log(error);
      return false;
    }
  }

  fetch(url: string, fields?: Fields | null): unknown {
    return this.fetchByKey(urlCache.urlToKey(url, fields));
  }

  save(url: string, fields: Fields | null | undefined, value: unknown): void {
    this.saveByKey(urlCache.urlToKey(url, fields), value);
  }

  /** A copy of the caller's own, or null. */
  fetchByKey(key: string): unknown {
    this.lookups++;
    if (this.map.has(key)) this.hits++;
    EventBus.emit('url-load', this.hits, this.lookups);
    return cloneJson(this.map.get(key) ?? null);
  }

  saveByKey(key: string, value: unknown): void {
    this.map.set(key, value);
    ResponseCacheDB.instance.saveByKey(key, value);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      if (this.map.size > this.max) this.map.clear();
      this.write();
    }, PAUSE);
  }

  clear(): void {
    this.map.clear();
    this.write();
  }

  private write(): void {
    try {
      StorageUtil.local.setItem(urlCache.id, JSON.stringify(Object.fromEntries(this.map)));
    } catch (error) {
      Logger.log(error); // the storage is full: the replies stay for as long as the page is open
    }
  }
}
