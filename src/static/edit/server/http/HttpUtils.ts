import { NoInstance } from '@edit/framework/core/NoInstance';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { cloneJson } from '@edit/framework/records/cloneJson';
import { parseMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Network } from '@edit/framework/session/Network';
import { RunMode } from '@edit/framework/session/RunMode';
import { atMost } from '@edit/framework/utils/atMost';
import { BridgeHttp } from './BridgeHttp';
import { deliver, type Handler } from './deliver';
import { PhoneBridge } from './PhoneBridge';
import { codeOf, errorOf, isFile, isPayload } from './Reply';
import { type Fields, type ReplyData, request, toForm, withQuery } from './request';
import { ResponseCacheDB } from './ResponseCacheDB';
import { SessionKey } from './SessionKey';
import { SessionRenewal } from './SessionRenewal';

const FORM = 'application/x-www-form-urlencoded;charset=utf-8';
const ACCEPT = 'text/plain;charset=utf-8';
const EXPIRED = '当前登录已过期，请重新登陆！';

export interface GetOptions {
  timeoutSec?: number;
  /** A reply that was kept will do, and this one is kept. */
  cache?: boolean;
}

export interface PostOptions extends GetOptions {
  /** The reply to an equal request that is under way will do: for questions, never for changes. */
  shared?: boolean;
  /** Only the phone's own HTTP looks at it. */
  contentType?: string;
  /** The user hasn't asked for it, and is neither told nor made to sign in when the session has ended. */
  unasked?: boolean;
}

/**
 * Requests to the servers. Each ends in exactly one of its two handlers; what the result handler throws goes on to the
 * fault handler.
 */
export class HttpUtils extends NoInstance {
  /** Requests that can still be given up. */
  private static readonly running = new Set<AbortController>();

  static get(
    url: string,
    params: Fields | null = null,
    onResult: Handler<ReplyData> = null,
    onFault: Handler<unknown> = null,
    { timeoutSec = 6, cache = false }: GetOptions = {},
  ): void {
    const fields = SessionKey.guard(url, params ?? {});
    const load = (): Promise<ReplyData> =>
      isBridged()
        ? BridgeHttp.get(url, fields)
        : HttpUtils.send(withQuery(url, fields), { method: 'GET', seconds: timeoutSec || 6 });
    const key = ResponseCacheDB.urlToKey(url, params && fields);
    const early = HttpUtils.takeEarly(key) as Promise<ReplyData> | undefined;
    const answer = early ?? (cache ? share(key, () => keep(key, load, ({ data }) => isFile(data))) : load());
    deliver(answer, onResult, onFault);
  }

  /** @param vars the fields, or a form that is sent as it is */
  static post(
    url: string,
    vars: Fields | FormData,
    onResult: Handler<{ readonly result: unknown }> = null,
    onFault: Handler<unknown> = null,
    { timeoutSec = 6, contentType = '', cache = false, shared = cache, unasked = false }: PostOptions = {},
  ): void {
    const fields = SessionKey.guard(url, vars instanceof FormData ? Object.fromEntries(vars) : vars);
    const load = async (): Promise<unknown> => {
      const send = (now: Fields): Promise<ReplyData> =>
        isBridged()
          ? BridgeHttp.post(url, now, { Accept: ACCEPT, 'Content-Type': contentType || FORM })
          : HttpUtils.send(url, {
              method: 'POST',
              headers: { Accept: ACCEPT },
              body: vars instanceof FormData && now === fields && SessionKey.isFor(url) ? vars : toForm(now),
              seconds: timeoutSec,
            });
      if (unasked) return (await send(fields)).data;
      const { data } = await SessionRenewal.send(fields, send);
      noticeExpiry(data);
      return data;
    };
    const ask = (): Promise<unknown> => {
      const key = ResponseCacheDB.urlToKey(url, fields);
      const early = HttpUtils.takeEarly(key);
      if (early) return early;
      if (!(cache || shared) || isPlan(url, fields)) return load();
      const insist = (): Promise<unknown> => (unasked ? load() : HttpUtils.overGap(load));
      return share(key, cache ? () => keep(key, insist, isPayload) : insist, unasked);
    };
    deliver(
      ask().then((result) => ({ result })),
      onResult,
      onFault,
    );
  }

  /**
   * Sends a question early: the next equal one within a moment gets this answer.
   * @param vars null for a file
   */
  static askEarly(url: string, vars: Fields | null, { timeoutSec = 18, cache }: GetOptions = {}): Promise<unknown> {
    const answer = new Promise<unknown>((resolve, reject) => {
      if (vars) HttpUtils.post(url, vars, ({ result }) => resolve(result), reject, { timeoutSec, cache });
      else HttpUtils.get(url, null, resolve, reject, { timeoutSec, cache });
    });
    const key = ResponseCacheDB.urlToKey(url, vars && SessionKey.guard(url, vars));
    early.set(key, answer);
    const forget = (): void => void (early.get(key) === answer && early.delete(key));
    answer.then(() => void setTimeout(forget, PATIENCE), forget);
    return answer;
  }

  private static takeEarly(key: string): Promise<unknown> | undefined {
    const answer = early.get(key);
    early.delete(key);
    return answer;
  }

  private static async send(url: string, wish: Omit<Parameters<typeof request>[1], 'controller'>): Promise<ReplyData> {
    const controller = new AbortController();
    HttpUtils.running.add(controller);
    try {
      return await request(url, { ...wish, controller });
    } finally {
      HttpUtils.running.delete(controller);
    }
  }

  /** Asks once more, before anybody is told, when the reply got lost because the connection was gone for a moment. */
  private static async overGap<T>(load: () => Promise<T>): Promise<T> {
    const wasLost = Network.isLost;
    try {
      return await load();
    } catch (error) {
      if (wasLost || !(error as Error).cause) throw error; // others were given up, by the user or after their time
    }
    const gap = new AbortController();
    const givenUp = new Promise((_resolve, reject) => {
      gap.signal.addEventListener('abort', () => reject(gap.signal.reason as Error));
    });
    HttpUtils.running.add(gap);
    await atMost(GAP, Promise.race([Network.regain(), givenUp])).finally(() => HttpUtils.running.delete(gap));
    return load();
  }

  /** Gives up every request that is under way; inside the phone app they go on. */
  static cancel(): void {
    if (!PhoneBridge.hasRequests)
      for (const controller of HttpUtils.running) controller.abort(new Error('user cancel request'));
  }

  /**
   * For a button that ends a long wait: a dead server has up to a minute and a half. Null when nothing can be ended.
   */
  static get stopWaiting(): (() => void) | null {
    return PhoneBridge.hasRequests ? null : HttpUtils.cancel;
  }

  /** Leaves the editor when the session has expired. */
  static returnToHome(): void {
    const { runMode, offical } = DWConfig.instance;
    if (runMode !== RunMode.ERP) return;
    if (offical) window.location.href = offical;
    else CVPrompt.show(EXPIRED);
  }

  static historyBack(): void {
    window.history.back();
  }
}

/** Plans change with every save: a kept reply would bring back an old design. */
const isPlan = (url: string, { app, fnn }: Fields): boolean =>
  url.includes('userplan/getone') || (app === 'userplan' && fnn === 'getone');

/** Answers to questions that were sent early, by what was asked. */
const early = new Map<string, Promise<unknown>>();
/** How long they are kept, in ms: a later question may expect a newer answer. */
const PATIENCE = 10_000;

/** Replies on their way, by what was asked; also whether nobody has asked for them yet. */
const awaited = new Map<string, { readonly answer: Promise<unknown>; readonly unasked: boolean }>();

/** The phone's own HTTP serves its pages, but on Android they use the browser's. */
const isBridged = (): boolean => PhoneBridge.hasRequests && !/android/i.test(navigator.userAgent);

/** After this time, in ms, a lost connection is often back. */
const GAP = 2000;

/** The kept reply; else a new one, which is kept when it is good. */
async function keep<T>(key: string, load: () => Promise<T>, isGood: (reply: T) => boolean): Promise<T> {
  if (isBridged()) return load();
  const kept = await ResponseCacheDB.instance.fetchByKey(key);
  if (kept != null) return kept as T;
  const reply = await load();
  if (isGood(reply)) ResponseCacheDB.instance.saveByKey(key, reply);
  return reply;
}

/**
 * Joins an equal request that is under way. Each caller gets a copy of the reply. When the request fails, those who
 * have joined it ask once more: it may have had little time left, or the session has ended and the user wasn't made to
 * sign in.
 */
function share<T>(key: string, load: () => Promise<T>, unasked = false): Promise<T> {
  const join = (): Promise<T> | undefined => (awaited.get(key)?.answer as Promise<T> | undefined)?.then(cloneJson);
  const again = (): Promise<T> => join() ?? begin(key, load, unasked);
  const wasUnasked = !unasked && awaited.get(key)?.unasked;
  const joined = join();
  if (!joined) return begin(key, load, unasked);
  return joined.then((reply) => (wasUnasked && isExpired(reply) ? again() : reply), again);
}

function begin<T>(key: string, load: () => Promise<T>, unasked: boolean): Promise<T> {
  const answer = load();
  awaited.set(key, { answer, unasked });
  const forget = (): void => void awaited.delete(key);
  answer.then(forget, forget);
  return answer.then((reply) => reply);
}

function isExpired(body: unknown): boolean {
  const reply = parseMap(body);
  return reply !== null && codeOf(reply) === '401';
}

/** Tells a user who hasn't signed in again why nothing loads. */
function noticeExpiry(body: unknown): void {
  if (isExpired(body) && DWConfig.instance?.runMode === RunMode.CVN) CVPrompt.show(errorOf(parseMap(body)!) || EXPIRED);
}
