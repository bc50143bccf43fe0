import { loadFolders } from '@edit/dialogs/plans/suggestions';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Network } from '@edit/framework/session/Network';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { BridgeHttp } from '@edit/server/http/BridgeHttp';
import { CityTreeCache } from '@edit/server/http/CityTreeCache';
import { HttpClient } from '@edit/server/http/HttpClient';
import { HttpUtils, type PostOptions } from '@edit/server/http/HttpUtils';
import { PhoneBridge, type PhoneRequest } from '@edit/server/http/PhoneBridge';
import { SettingsLoadDataCommand } from '@edit/server/business/SettingsLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { SessionRenewal } from '@edit/server/http/SessionRenewal';
import { MemoryReplyStore } from '@edit/server/http/ReplyStore';
import { ResponseCacheDB } from '@edit/server/http/ResponseCacheDB';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';

const PLATFORM = 'https://platform.test/';
const STORE = 'http://store.test:8080/';
const FOREIGN = 'https://pictures.test/';

/** What the servers were asked, as "address field=value", and what they answer. */
let asked: string[];
let answer: (url: string) => Response | Promise<Response>;
const json = (body: unknown): Response => new Response(JSON.stringify(body));

beforeEach(() => {
  asked = [];
  answer = () => json({ code: 200, datas: { list: [] } });
  vi.stubGlobal('fetch', async (url: string, { body }: RequestInit) => {
    const fields =
      body instanceof FormData ? [...body].map(([name, value]) => ` ${name}=${value}`) : [` ${body ?? ''}`];
    asked.push(`${url}${fields.join('')}`.trim());
    return answer(url);
  });
  Object.assign(flashvars, { cvnHost: PLATFORM, erpHost: STORE, loginHost: PLATFORM, key: 'k1', store_id: '7' });
  DWConfig.instance = Object.assign(new DWConfig(), { runMode: 'cvn' });
  StorageUtil.local.clear();
  StorageUtil.local.setItem('key', 'k1');
  ResponseCacheDB.instance = new ResponseCacheDB(new MemoryReplyStore());
  ResponseCacheDB.storeId = '7';
});
afterEach(() => {
  PhoneBridge.app = null;
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const post = (url: string, vars: Record<string, unknown>, options?: PostOptions): Promise<unknown> =>
  new Promise((resolve, reject) => HttpUtils.post(url, vars, ({ result }) => resolve(result), reject, options));
const get = (url: string, cache = false): Promise<unknown> =>
  new Promise((resolve, reject) => HttpUtils.get(url, null, ({ data }) => resolve(data), reject, { cache }));

describe('the session key', () => {
  const requests: PhoneRequest[] = [];
  const phone = {
    request: async (wish: PhoneRequest) => {
      requests.push(wish);
      return { status: 200, text: '{}' };
    },
    post: () => {},
  };

  test.each([
    ['the platform', `${PLATFORM}mapi/index.php`, true],
    ['the store’s own server', `${STORE}api/metal/list`, true],
    ['another server', `${FOREIGN}a.json`, false],
    ['one that looks like ours', 'https://platform.test@pictures.test/a.json', false],
    ['another port', 'http://store.test/a.json', false],
  ])('%s', async (_whose, url, isOurs) => {
    await post(url, { key: 'k1', id: 5 });
    await HttpClient.post(url, { id: 5 });
    expect(asked).toEqual(isOurs ? [`${url} key=k1 id=5`, `${url} id=5 key=k1`] : [`${url} id=5`, `${url} id=5`]);

    PhoneBridge.app = phone;
    await BridgeHttp.get(url);
    await BridgeHttp.post(url, { key: 'old', id: 5 });
    expect(requests.splice(0).map((wish) => `${wish.url} ${wish.body}`)).toEqual(
      isOurs ? [`${url}?key=k1 undefined`, `${url} {"key":"k1","id":5}`] : [`${url} undefined`, `${url} {"id":5}`],
    );
  });

  test('is not sent where one is asked for', async () => {
    await HttpClient.post(`${PLATFORM}yunapi/login/account`, { userName: 'a' });
    expect(asked).toEqual([`${PLATFORM}yunapi/login/account userName=a`]);
  });
});

test.each([
  ['', { key: 'abc', id: 5 }, '?store_id=7&id=5'],
  ['', undefined, ''],
  ['?time=1767225600', undefined, ''],
  ['?app=store', { key: 'abc' }, '?app=store?store_id=7'],
])('a kept reply is found by what was asked: %s %o', (query, fields, expected) => {
  expect(ResponseCacheDB.urlToKey(`${STORE}a${query}`, fields)).toBe(`${STORE}a${expected}`);
});

describe('kept replies', () => {
  const url = `${STORE}api/glass/list`;

  test('serve equal questions, each with a copy of its own', async () => {
    const first = (await post(url, { key: 'k1', ids: '1' }, { cache: true })) as { datas: { list: unknown[] } };
    first.datas.list.push('changed');
    expect(await post(url, { key: 'another session', ids: '1' }, { cache: true })).toEqual({
      code: 200,
      datas: { list: [] },
    });
    await post(url, { key: 'k1', ids: '2' }, { cache: true });
    expect(asked.length).toBe(2);
  });

  test.each([
    ['a refusal', { code: 400, datas: { error: '无权限' } }],
    ['a success without its payload', { code: 200 }],
    ['a page', '<html>'],
  ])('%s is none', async (_kind, body) => {
    answer = () => json(body);
    for (let i = 0; i < 2; i++) await post(url, { key: 'k1' }, { cache: true });
    for (let i = 0; i < 2; i++) await get(`${STORE}drawing.json`, true);
    expect(asked.length).toBe(4);
  });

  test.each([
    [`${PLATFORM}mapi/index.php`, { app: 'userplan', fnn: 'getone', id: 3 }],
    [`${STORE}api/userplan/getone`, { id: 3 }],
  ])('a plan is never one: %s', async (address, fields) => {
    await post(address, fields, { cache: true });
    await post(address, fields, { cache: true });
    expect(asked.length).toBe(2);
  });

  test('go when the catalog has changed, and only then', async () => {
    const store = new MemoryReplyStore();
    let revision = 'r1';
    answer = (address) => json({ code: 200, datas: address.endsWith('refreshTime') ? revision : { list: [] } });
    const start = async (): Promise<string[]> => {
      asked = [];
      ResponseCacheDB.instance = new ResponseCacheDB(store);
      const isAnswered = ResponseCacheDB.instance.init();
      await post(url, { key: 'k1' }, { cache: true }); // also while the answer is on its way
      expect(await isAnswered).toBe(true);
      return asked.map((address) => address.replace(/^.*\/(\w+) .*$/, '$1'));
    };
    expect(await start()).toEqual(['refreshTime', 'list']);
    expect(await start()).toEqual(['refreshTime']);
    revision = 'r2';
    expect(await start()).toEqual(['refreshTime', 'list']);
    answer = () => Promise.reject(new Error('offline'));
    ResponseCacheDB.instance = new ResponseCacheDB(store);
    expect(await ResponseCacheDB.instance.init()).toBe(false);
    expect(await post(url, { key: 'k1' }, { cache: true })).toEqual({ code: 200, datas: { list: [] } });
  });
});

test.each([
  ['41f0-3', '41f0-4', false],
  ['41f0-3', '42aa-3', true],
  ['2027-01-05 08:00:00', '2027-01-06 08:00:00', true],
])('a page that began with the catalog of %s, and hears of %s, is outdated: %s', async (first, later, isOutdated) => {
  let revision = first;
  answer = () => json({ code: 200, datas: revision });
  await ResponseCacheDB.instance.init();
  revision = later;
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 3600_000);
  expect(await ResponseCacheDB.instance.isOutdated()).toBe(isOutdated);
});

test('the catalog is checked again once the user has signed in', async () => {
  answer = () => json({ code: 401 });
  await ResponseCacheDB.instance.init();
  answer = () => json({ code: 200, datas: 'r1' });
  await ResponseCacheDB.instance.init();
  await ResponseCacheDB.instance.init();
  expect(asked.length).toBe(2);
});

test('the regions are asked for once, and are there although the storage is full', async () => {
  const regions = [{ value: '10', label: '广东' }];
  answer = () => json({ code: 500 });
  expect(await CityTreeCache.getAll()).toBeNull();
  answer = () => json({ code: 200, datas: regions });
  vi.spyOn(StorageUtil.local, 'setItem').mockImplementation(() => {
    throw new Error('QuotaExceededError');
  });
  expect(await Promise.all([CityTreeCache.getAll(), CityTreeCache.getAll()])).toEqual([regions, regions]);
  expect(asked.length).toBe(2);
});

test('equal questions under way are sent once, equal changes each time', async () => {
  const url = `${STORE}api/metal/list`;
  const change = (reply: unknown): void => void (reply as { datas: { list: unknown[] } }).datas.list.push(1);
  const replies = [0, 1, 2].map(() =>
    post(url, { mids: '5' }, { shared: true }).then((reply) => {
      expect(reply).toEqual({ code: 200, datas: { list: [] } });
      change(reply);
    }),
  );
  await Promise.all(replies);
  expect(asked.length).toBe(1);
  await Promise.all([0, 1].map(() => post(`${PLATFORM}mapi/index.php`, { app: 'orders', fnn: 'addo' })));
  expect(asked.length).toBe(3);
});

test('a question to the catalog is asked again before it fails, and once more by all who have joined it', async () => {
  vi.spyOn(Network, 'regain').mockResolvedValue();
  answer = () => (asked.length < 3 ? new Response('', { status: 500 }) : json({ n: asked.length }));
  const [first, ...others] = [0, 1, 2].map(() => post(`${STORE}api/metal/list`, { mids: '5' }, { shared: true }));
  await expect(first).rejects.toThrow();
  expect(await Promise.all(others)).toEqual([{ n: 3 }, { n: 3 }]);
  expect(asked.length).toBe(3);
});

test('a question that is asked early answers the next equal one, well or not, and no other', async () => {
  const url = `${STORE}api/userplan/getone`;
  answer = () => json({ n: asked.length });
  void HttpUtils.askEarly(url, { id: 1 });
  expect(await post(url, { id: 2 })).toEqual({ n: 2 });
  expect(await post(url, { id: 1 })).toEqual({ n: 1 });
  expect(await post(url, { id: 1 })).toEqual({ n: 3 });
  answer = () => new Response('', { status: 500 });
  void HttpUtils.askEarly(url, { id: 1 });
  await expect(post(url, { id: 1 })).rejects.toThrow();
  expect(asked.length).toBe(4);
  await HttpUtils.askEarly(url, { id: 1 }).catch(() => {});
  answer = () => json({ n: asked.length });
  expect(await post(url, { id: 1 })).toEqual({ n: 6 }); // that one had failed before anybody asked
});

test('a large plan gets the time that it takes on a slow network', async () => {
  vi.useFakeTimers();
  try {
    const signals: AbortSignal[] = [];
    vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
      signals.push(signal!);
      return new Promise(() => {});
    });
    for (const scheme of ['', 'A'.repeat(11_200_000)])
      HttpUtils.post(STORE, { scheme }, null, null, { timeoutSec: 30 });
    const isGivenUp = (): boolean[] => signals.map(({ aborted }) => aborted);
    await vi.advanceTimersByTimeAsync(31_000);
    expect(isGivenUp()).toEqual([true, false]);
    await vi.advanceTimersByTimeAsync(373_000);
    expect(isGivenUp()).toEqual([true, true]);
  } finally {
    vi.useRealTimers();
  }
});

test('a request ends in one of its handlers: given up, too late, or with a result handler that fails', async () => {
  vi.stubGlobal('fetch', (_url: string, { signal }: RequestInit) => {
    return new Promise((_resolve, reject) => signal!.addEventListener('abort', () => reject(signal!.reason as Error)));
  });
  const late = new Promise<unknown>((resolve) => HttpUtils.post(STORE, {}, resolve, resolve, { timeoutSec: 0.01 }));
  expect(String(await late)).toContain('服务器没有响应');
  const cancelled = new Promise<unknown>((resolve) => HttpUtils.get(STORE, {}, resolve, resolve));
  HttpUtils.cancel();
  expect(String(await cancelled)).toContain('user cancel request');
  vi.stubGlobal('fetch', async () => new Response('', { status: 500 }));
  const lost = post(`${STORE}api/metal/list`, {}, { shared: true });
  await new Promise((resolve) => setTimeout(resolve, 20));
  HttpUtils.cancel();
  await expect(lost, 'which would be asked again').rejects.toThrow('user cancel request');

  vi.stubGlobal('fetch', async () => json({}));
  const stumble = (): never => {
    throw new Error('stumbled');
  };
  const faults = new Promise<unknown>((resolve) => HttpUtils.post(STORE, {}, stumble, resolve));
  expect(String(await faults)).toContain('stumbled');
});

describe('when the session has ended', () => {
  const expired = { code: 401, datas: { error: '登录已过期' } };
  const users: Record<string, string> = { k2: '7', k3: '8' };
  /** Only k2 is a session, of member 7 in store 7. */
  const serve = (): void => {
    answer = (url) => {
      const key = /key=(\w+)/.exec(asked.at(-1)!)?.[1] ?? '';
      if (url.includes('currentUser')) return json({ keyok: key in users ? 1 : 0, clerk_id: users[key] });
      return json(key === 'k2' ? { code: 200, datas: 'done' } : expired);
    };
  };
  beforeEach(() => {
    serve();
    StorageUtil.keep('clerk_id', '7');
    StorageUtil.keep('store_id', '7');
  });
  afterEach(() => void (SessionRenewal.signIn = null));

  test.each([
    ['a newer one of the same member is taken over', 'k2', '7', 'done'],
    ['not one of somebody else', 'k3', '7', expired.datas],
    ['not one in another store', 'k2', '9', expired.datas],
  ])('%s', async (_name, key, store, datas) => {
    StorageUtil.keep('key', key);
    StorageUtil.keep('store_id', store);
    expect(await post(`${STORE}api/setting/list`, { key: 'k1' })).toMatchObject({ datas });
    expect([flashvars.key, DWConfig.instance.key]).toEqual(datas === 'done' ? ['k2', 'k2'] : ['k1', null]);
  });

  test('the user signs in once for all that was refused, and it is asked for again', async () => {
    SessionRenewal.signIn = vi.fn(async () => {
      StorageUtil.keep('key', 'k2');
      return true;
    });
    const replies = ['list', 'one'].map((name) => post(`${STORE}api/setting/${name}`, { key: 'k1' }));
    expect(await Promise.all(replies)).toEqual([{ code: 200, datas: 'done' }, { code: 200, datas: 'done' }]); // prettier-ignore
    expect(SessionRenewal.signIn).toHaveBeenCalledExactlyOnceWith('登录已过期');
  });

  test('the folders for a plan come once the user has signed in for them', async () => {
    const others = answer;
    answer = (url) => {
      if (!url.includes('userplan/list')) return others(url);
      return json(asked.at(-1)!.includes('k2') ? { code: 200, datas: { list: ['厨房'] } } : expired);
    };
    SessionRenewal.signIn = async () => {
      StorageUtil.keep('key', 'k2');
      return true;
    };
    expect(await loadFolders()).toEqual(['厨房']);
  });

  test('nobody is disturbed for what nobody has asked for, until somebody does', async () => {
    const signIn = (SessionRenewal.signIn = vi.fn(async () => {
      StorageUtil.keep('key', 'k2');
      return true;
    }));
    const url = `${STORE}api/setting/list`;
    await runLoads([new SettingsLoadDataCommand()], { unasked: true });
    expect([asked.length, signIn.mock.calls]).toEqual([1, []]);
    const ask = (unasked: boolean): Promise<unknown> => post(url, { key: 'k1' }, { shared: true, unasked });
    const replies = await Promise.all([ask(true), ask(false), ask(false)]);
    expect(replies).toEqual([expired, { code: 200, datas: 'done' }, { code: 200, datas: 'done' }]);
    expect(signIn).toHaveBeenCalledOnce();
  });

  test('who would rather not sign in is asked once', async () => {
    const signIn = (SessionRenewal.signIn = vi.fn(async () => false));
    const ask = (): Promise<unknown> => post(`${STORE}api/setting/list`, { key: 'k1' }, { shared: true });
    expect(await Promise.all([ask(), ask()])).toEqual([expired, expired]);
    expect(signIn).toHaveBeenCalledOnce();
  });
});
