/*
 * Checks the rules that hold across the calls of the backend: the forms a body may take, its size,
 * where the key must stand, sessions and locks, useless input, and how files and replies are sent.
 * Most tests share one backend, reset before each of them, with `owner` signed in as demo. Through
 * `control` they move the clock, set faults and read the noted requests. Tests that need a backend
 * with other options start one and close it themselves.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { buildDemoStore } from '../../backend/demo/DemoStore';
import { ACCOUNT } from '../../backend/endpoints/account';
import { ERP } from '../../backend/endpoints/erp';
import { PLATFORM } from '../../backend/endpoints/platform';
import { type RunningBackend, startBackend } from '../../backend/server';
import { Client, planFields, startForTest } from './client';

let backend: RunningBackend;
let owner: Client;

/**
 * Reaches the test addresses and expects JSON back. A missing body stays undefined, as fetch
 * refuses one on GET.
 */
const control = async (method: string, path: string, body?: object): Promise<any> =>
  (await fetch(`${backend.url}__test/${path}`, { method, body: body && JSON.stringify(body) })).json();

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
beforeEach(async () => {
  await control('POST', 'reset');
  owner = await new Client(backend.url).signIn('demo');
});

describe('forms of a call', () => {
  const user = { type: 1, userName: 'demo', password: DEMO_PASSWORD };
  // The cast is for the type checker only: URLSearchParams turns the number 1 into text itself, so
  // the server gets `type` as a number in JSON and as text in a form.
  const form = new URLSearchParams(user as unknown as Record<string, string>).toString();
  // The last two cases have a header that does not fit the body, so the server can't go by the
  // header alone. The text also ends in a stray `&`, which must not matter.
  test.each([
    ['JSON', 'application/json', JSON.stringify(user)],
    ['form', 'application/x-www-form-urlencoded', form],
    ['JSON under the header of a form', 'application/x-www-form-urlencoded;charset=utf-8', JSON.stringify(user)],
    ['form under the header of a text', 'text/plain', `${form}&`],
  ])('%s', async (_form, type, body) => {
    // The doubled slashes in the address are on purpose; the call must be found all the same.
    expect(await owner.post('//yunapi//login/account', type, body)).toMatchObject({
      code: 200,
      status: 'ok',
      store_id: '125',
      datas: '登录成功',
      url: new URL(backend.url).host,
    });
  });

  test('the platform’s call may be named in the address or in the body', async () => {
    const form = `key=${owner.key}&app=userplan&fnn=list`;
    expect((await owner.post('mapi/index.php', 'application/x-www-form-urlencoded', form)).datas.list).toEqual([]);
    // Address and body name different calls here, userplan/list in the body and store/getone in
    // the address. The address wins.
    const both = await owner.post('mapi/index.php?app=store&fnn=getone&', 'application/x-www-form-urlencoded', form);
    expect(both.datas).toMatchObject({ store_id: '125', server_ip: new URL(backend.url).host });
  });

  test('a body beyond the limit is refused, and the connection goes on', async () => {
    // Three times 2 to the 20th is 3145728 characters. That is too much for this call but allowed
    // for a plan below, so the limit depends on the call.
    const reply = await owner.call('erp setting/list', { text: 'x'.repeat(3 * 2 ** 20) });
    expect(reply).toEqual({ code: 400, datas: { error: '请求内容过大' } });
    expect((await owner.call('erp setting/list')).code).toBe(200);
    // A plan may be that long.
    expect(
      (await owner.call('platform userplan/create', planFields('大', { note: 'x'.repeat(3 * 2 ** 20) }))).code,
    ).toBe(200);
  });
});

// Head and tail enclose the long field, which puts the key in front of it in all three forms. In
// multipart the dividing lines carry two dashes more than the boundary in the header, and the last
// one ends in two further dashes.
test.each([
  [
    'multipart, as the editor sends it',
    'multipart/form-data; boundary=--------------------1234567890',
    (key: string) =>
      `----------------------1234567890\r\nContent-Disposition: form-data; name="key"\r\n\r\n${key}\r\n----------------------1234567890\r\nContent-Disposition: form-data; name="a"\r\n\r\n`,
    '\r\n----------------------1234567890--\r\n',
  ],
  ['JSON', 'application/json', (key: string) => `{"key":"${key}","a":"`, '"}'],
  ['form', 'application/x-www-form-urlencoded', (key: string) => `key=${key}&a=`, ''],
])('a long body needs a session before its large fields: %s', async (_form, type, head, tail) => {
  const send = (key: string) =>
    owner.post('mapi/index.php?app=userplan&fnn=create', type, head(key) + 'x'.repeat(3 * 2 ** 20) + tail);
  expect(await send('0'.repeat(64))).toMatchObject({ code: 401 });
  expect(await send('')).toMatchObject({ code: 401 });
  // With a real key the body is read to its end and refused for what it holds, which shows that
  // the session check was passed.
  expect((await send(owner.key)).datas.error).toBe('方案数据无效');
});

test('a stranger’s long body keeps nobody waiting', async () => {
  // 200000 times 12 characters make 2.4 million, full of what looks like the start of a key field
  // but without a single boundary. A search that began again at each of them would run past the
  // five seconds allowed for this test.
  const body = 'name="key"\r\n'.repeat(200_000);
  const reply = await owner.post('mapi/index.php?app=userplan&fnn=create', 'multipart/form-data; boundary=x', body);
  expect(reply.code).toBe(400);
}, 5000);

test('a key behind the large fields is refused, but ends no session', async () => {
  // JSON.stringify keeps the order of the fields, so the key comes after more than three million
  // characters. The reply must be 400 and speak of the key; 401 would tell the client that its
  // session is over.
  const body = JSON.stringify({ schemeJSON: 'x'.repeat(3 * 2 ** 20), key: owner.key });
  const reply = await owner.post('mapi/index.php?app=userplan&fnn=create', 'application/json', body);
  expect(reply).toMatchObject({ code: 400, datas: { error: expect.stringContaining('key') } });
});

test.each(['orders/imgup', 'orders/createPreOrder'])('files need a session before them: %s', async (name) => {
  const file = ['file', new File([new Uint8Array(3 * 2 ** 20)], 'site.jpg')] as const;
  // Appends the parts in the order given, which is what these tests are about. Code and error are
  // joined into one text, so that one pattern can check both.
  const send = async (...parts: readonly (readonly [string, string | File])[]): Promise<string> => {
    const body = new FormData();
    for (const [field, value] of parts) body.append(field, value);
    const [app, fnn] = name.split('/');
    const reply = await fetch(`${backend.url}mapi/index.php?app=${app}&fnn=${fnn}`, { method: 'POST', body });
    const { code, datas } = (await reply.json()) as { code: number; datas: { error: string } };
    return `${code} ${datas.error}`;
  };
  expect(await send(file)).toMatch(/^400 .*key/);
  expect(await send(file, ['key', owner.key])).toMatch(/^400 .*key/);
  expect(await send(['key', 'x'], file)).toMatch(/^401/);
  // The order is right here, but the call may still be refused for other reasons. Only a complaint
  // about the key or the session would be wrong.
  expect(await send(['key', owner.key], ['buyer_name', '周'], file)).not.toMatch(/key|^401/);
});

describe('signing in', () => {
  const signIn = (fields: object) => owner.call('account login/account', { key: '', type: 1, ...fields });

  test('a clerk finds the store’s server with the new key', async () => {
    const clerk = await new Client(backend.url).signIn('clerk');
    // No name or password is sent: the key from the sign-in is enough to be told the server.
    expect(await clerk.call('account login/account')).toMatchObject({ code: 200, url: new URL(backend.url).host });
    const user = await clerk.call('account index/currentUser');
    expect(user).toMatchObject({ keyok: 1, is_clerk: '2', clerk_id: 'c1', is_f_order: '2' });
    // This call reports success through `keyok` and has no code then. After the session has ended,
    // it answers with code 401 and `keyok` 0.
    expect(user.code).toBeUndefined();
  });

  test.each([
    ['wrong password', { userName: 'demo', password: 'x' }],
    ['no name', { userName: '', password: DEMO_PASSWORD }],
    ['unknown name', { userName: 'nobody', password: DEMO_PASSWORD }],
    ['clerk at the owners’ door', { userName: 'clerk', password: DEMO_PASSWORD }],
    ['another store', { userName: 'demo', password: DEMO_PASSWORD, store_id: '126' }],
  ])('refused without a hint, and without 401: %s', async (_what, fields) => {
    // The whole reply is compared, so the five cases can't be told apart, not even those where the
    // password is right.
    expect(await signIn(fields)).toEqual({ code: 400, status: 'error', datas: '用户名或密码错误' });
  });

  test('a blocked account learns that it may not use the app, and nothing else', async () => {
    // Signing in works for a blocked account. What it may not do shows afterwards: the index
    // answers with is_allowapp 0, and the list of plans is refused.
    const blocked = await new Client(backend.url).signIn('blocked');
    const { code, datas } = await blocked.call('platform member_index/index');
    expect({ code, datas }).toMatchObject({ code: 200, datas: { member_info: { is_allowapp: '0', store_id: '125' } } });
    expect((await blocked.call('platform userplan/list')).code).toBe(400);
  });

  test('a dealer sees its own store and the one above it, not its neighbours', async () => {
    const dealer = await new Client(backend.url).signIn('neighbour');
    const store = (id: string) => dealer.call('platform store/getone', { store_id: id });
    expect((await store('')).datas).toMatchObject({ store_id: '126', parent_id: '100' });
    expect((await store('125')).code).toBe(200);
    expect((await store('127')).code).toBe(400);
    // The search is narrower than the single look-up: 125 could be read above, but is not listed.
    const stores = (await dealer.call('erp stores/searlist')).datas.list as { store_id: string }[];
    expect(stores.map(({ store_id }) => store_id)).toEqual(['126']);
  });

  test('five wrong passwords lock the name for a minute, also when they come at once', async () => {
    // Eight tries start together and five are told that the password is wrong; the other three
    // already meet the lock. If failures were counted only after the slow password check, all
    // eight could slip through.
    const tries = await Promise.all(Array.from({ length: 8 }, () => signIn({ userName: 'demo', password: 'x' })));
    expect(tries.filter(({ datas }) => datas === '用户名或密码错误')).toHaveLength(5);
    const right = { userName: 'demo', password: DEMO_PASSWORD };
    expect((await signIn(right)).code).toBe(400);
    await control('POST', 'clock', { add: 61 });
    expect((await signIn(right)).code).toBe(200);
  });

  test('a session lives on while it is used, and ends after a week without', async () => {
    const isAlive = async (): Promise<boolean> => (await owner.call('erp setting/list')).code === 200;
    // Ten days are longer than a session lasts unused. It survives them because the call made on
    // each day pushes its end further away.
    for (let day = 0; day < 10; day++) {
      await control('POST', 'clock', { add: 24 * 3600 });
      expect(await isAlive()).toBe(true);
    }
    await control('POST', 'clock', { add: 7 * 24 * 3600 });
    expect(await owner.call('erp setting/list')).toEqual({ code: 401, datas: { error: '登录已过期，请重新登录' } });
    expect(await owner.call('account index/currentUser')).toMatchObject({ code: 401, keyok: 0 });
  });

  test('a key in an address counts for nothing', async () => {
    // The key is a valid one, so the 401 shows that a call does not look for it in its address.
    expect((await owner.post(`api/setting/list?key=${owner.key}`, 'text/plain', '')).code).toBe(401);
  });
});

describe('every call survives', () => {
  // The names are taken from the tables of endpoints, so a call added there is tested without a
  // change here.
  const names = Object.entries({ account: ACCOUNT, platform: PLATFORM, erp: ERP }).flatMap(([server, endpoints]) =>
    Object.keys(endpoints).map((name) => `${server} ${name}`),
  );
  const FIELDS = (
    'id ids mids codenum codenum1 pro_id sys_id brand_id type store_id turn_id planid editid planname schemeJSON ' +
    'settimearr start_date currentPage pageSize skey staten order_state orderid order_id rec_id filename setname ' +
    'area_arr keyword buyer_name buyer_phone true_name storeConfirm_order goods_state is_clerk num searkey ' +
    'userName username password leaf_split 1category_id customername clerk_id request_id base_time edit_time'
  ).split(' ');
  // JSON leaves out undefined fields, so the first case sends the key alone. The record can't be
  // turned into text, as its `toString` is no function. 1e308 is still finite, but ten times as
  // much is Infinity.
  test.each([
    ['nothing', undefined],
    ['null', null],
    ['a record', { toString: 1 }],
    ['nested lists', [[1], {}]],
    ['a number without end', 1e308],
    ['less than nothing', -1],
    ['SQL', "1'; DROP TABLE plan; --"],
    ['names of the language', '__proto__'],
    ['control characters', '\u0000\ud800'],
    ['a long text', 'x'.repeat(5000)],
  ])('%s in all fields', async (_what, value) => {
    // A fault caught and logged on the way may still end in a proper reply. Watching console.error
    // finds those too.
    const faults = vi.spyOn(console, 'error');
    const wrong = Object.fromEntries(FIELDS.map((field) => [field, value]));
    for (const name of names) {
      const { code, datas } = await owner.post(
        address(name),
        'application/json',
        JSON.stringify({ ...wrong, key: owner.key }),
      );
      // A refusal must bring a text that isn't empty, in `datas.error` or in `datas` itself.
      // Otherwise 200 or no code at all is expected, so a call that ended the owner's session
      // would show as 401 at a later one. The name tells which call failed.
      if (code === 400) expect(datas.error ?? datas, name).toMatch(/./);
      else expect(code ?? 200, name).toBe(200);
    }
    expect(faults).not.toHaveBeenCalled();
  });

  // Turns a name into the address of its server: "platform userplan/list" becomes
  // mapi/index.php?app=userplan&fnn=list, and "erp setting/list" becomes api/setting/list. It may
  // stand below its use, since tests run after the whole block has been read.
  const address = (name: string): string => {
    const [server, call] = name.split(' ') as [string, string];
    const [app, fnn] = call.split('/');
    return { account: `yunapi/${call}`, erp: `api/${call}` }[server] ?? `mapi/index.php?app=${app}&fnn=${fnn}`;
  };

  test('a page size beyond all numbers asks for everything', async () => {
    // The size is close to the largest number there is; multiplied by a page number it could
    // become Infinity. The answer must still be page 1 of 1.
    const all = await owner.call('erp stores/searlist', { currentPage: 1, pageSize: '1.7976931348623157e+308' });
    expect(all.datas.pagination).toMatchObject({ current: 1, totalPage: 1 });
    expect(all.datas.list.length).toBeGreaterThan(1);
  });
});

describe('fault switches', () => {
  // Uses fetch itself, as these tests need the bare status and text, which may not be JSON.
  const ask = () => fetch(`${backend.url}api/setting/list`, { method: 'POST', body: `key=${owner.key}` });

  test.each([
    ['code400', 200, /^\{"code":400,"datas":\{"error":"满了"\}\}$/],
    ['code401', 200, /^\{"code":401,"datas":\{"error":"满了"\}\}$/],
    ['code500', 200, /^\{"code":500\}$/],
    ['nodatas', 200, /^\{"code":200\}$/],
    ['empty', 200, /^$/],
    ['html', 200, /^<!doctype html>/],
    ['status', 500, /^$/],
  ])('%s', async (action, status, body) => {
    // The fault is set for one call, so the second `ask` below must get the true answer. The codes
    // are sent in the body under HTTP status 200; only `status` changes the status itself.
    await control('POST', 'faults', { match: 'erp setting/list', action, text: '满了', times: 1 });
    const reply = await ask();
    expect([reply.status, await reply.text()]).toEqual([status, expect.stringMatching(body)]);
    expect(await (await ask()).json()).toMatchObject({ code: 200 });
  });

  test('connections break before the answer or within it', async () => {
    await control('POST', 'faults', { match: 'setting/list', action: 'drop', times: 1 });
    await expect(ask()).rejects.toThrow();
    // With `cut` the status arrives and the body breaks off, so fetch succeeds and reading fails.
    // With `drop` above, fetch itself fails.
    await control('POST', 'faults', { match: '*', action: 'cut', times: 1 });
    const cut = await ask();
    expect(cut.status).toBe(200);
    await expect(cut.text()).rejects.toThrow();
  });

  test('a save is lost before the work, or only its reply after it; some may pass first', async () => {
    const save = () => owner.call('platform userplan/create', planFields('客厅'));
    const count = async (): Promise<number> => (await owner.call('platform userplan/list')).datas.list.length;
    await control('POST', 'faults', { match: 'platform userplan/create', action: 'drop', skip: 1, times: 1 });
    // Save 1 passes both switches. Save 2 is dropped by the first before any work, and does not
    // count for this one. Save 3 is the second that this one lets pass. Save 4 is stored and loses
    // its reply, so the count rises to 3 although the caller sees a failure.
    await control('POST', 'faults', { match: 'userplan/create', action: 'drop', skip: 2, times: 1, after: true });
    await save();
    await expect(save()).rejects.toThrow();
    expect(await count()).toBe(1);
    await save();
    expect(await count()).toBe(2);
    await expect(save()).rejects.toThrow();
    expect(await count()).toBe(3);
  });

  test('the true answer, late', async () => {
    await control('POST', 'faults', { match: 'setting/list', action: 'delay', ms: 80 });
    const start = performance.now();
    expect(await (await ask()).json()).toMatchObject({ code: 200 });
    // Slightly less than the 80 milliseconds asked for, as timers may fire a little early.
    expect(performance.now() - start).toBeGreaterThan(75);
  });

  test('calls are noted without their secrets', async () => {
    // Clears the notes first, because the list is compared as a whole, with its length.
    await control('DELETE', 'requests');
    await owner.call('erp materiel/list', { ids: '101,102' });
    expect(await control('GET', 'requests?match=materiel/list')).toMatchObject([
      { name: 'erp materiel/list', form: 'multipart', fields: { key: '***', ids: '101,102' } },
    ]);
  });

  test('only test mode has them', async () => {
    const plain = await startBackend({ port: 0, dataDir: ':memory:' });
    const reply = await fetch(`${plain.url}__test/reset`, { method: 'POST' });
    // Closed before the expectation, so that a failure leaves no server running.
    await plain.close();
    expect(reply.status).toBe(404);
  });
});

test('a header that means nothing is a refusal too, not a lost connection', async () => {
  expect(await owner.post('api/setting/list', 'nothing', 'a=1')).toMatchObject({ code: 400 });
});

test('other origins may call and read files', async () => {
  const asked = await fetch(`${backend.url}api/setting/list`, { method: 'OPTIONS' });
  expect([asked.status, asked.headers.get('access-control-allow-origin')]).toEqual([204, '*']);
  expect((await fetch(`${backend.url}nothing.json`)).status).toBe(404);

  const pages = await startBackend({ port: 0, dataDir: ':memory:', staticDir: 'src' });
  // Even a missing file must carry the header. Without it a page of another origin would see a
  // failed connection instead of the 404.
  const missing = await fetch(`${pages.url}data/upload/model.zip`, { method: 'HEAD' });
  expect([missing.status, missing.headers.get('access-control-allow-origin')]).toEqual([404, '*']);
  await pages.close();
});

test('browsers keep files as long as their names mean the same', async () => {
  const { planid } = (await owner.call('platform userplan/create', planFields('客厅'))).datas;
  const { plan_img } = (await owner.call('platform userplan/getone', { id: planid })).datas;
  // Built once more here just to learn the paths of files that the backend serves.
  const { files, publishedModels } = buildDemoStore();
  // Finds the first file of a type. Published ones are passed over, since they follow a rule of
  // their own, checked through `model`.
  const placeOf = (type: string): string =>
    backend.url + [...files.keys()].find((path) => path.endsWith(type) && !path.includes('/published/'))!;
  const model = backend.url + publishedModels[0]!.model;
  // The lives are in seconds: 31536000 is 365 days, 86400 is one day. With no-cache a browser may
  // keep the file but has to ask before using it again.
  const lives: [string, string][] = [
    [plan_img, 'max-age=31536000, immutable'],
    [placeOf('.png'), 'max-age=86400'],
    [placeOf('.json'), 'no-cache'], // outlines of profiles: after a change, lengths follow from the new ones
    [model, 'no-cache'], // may be published anew
  ];
  for (const [url, life] of lives) expect((await fetch(url)).headers.get('cache-control'), url).toBe(life);

  const tag = (await fetch(model)).headers.get('etag')!;
  // Asking again with the tag costs no second download as long as the file is the same.
  expect((await fetch(model, { headers: { 'if-none-match': tag } })).status).toBe(304);
});

test('long replies are packed for clients that can read them', async () => {
  const open = await startBackend({ port: 0, dataDir: ':memory:' });
  try {
    const { key } = await new Client(open.url).signIn('demo');
    const ask = (encoding: string) =>
      fetch(`${open.url}mapi/index.php?app=userplan&fnn=getone`, {
        method: 'POST',
        body: new URLSearchParams({ key, id: '5001' }),
        headers: { 'accept-encoding': encoding },
      });
    const [packed, plain] = await Promise.all(['gzip', 'identity'].map(ask));
    // Fetch unpacks the body by itself but leaves the header in place, so the header shows how the
    // reply travelled, and both bodies can be read as JSON.
    expect([packed!, plain!].map(({ headers }) => headers.get('content-encoding'))).toEqual(['gzip', null]);
    // Kept in a variable, since a body can be read only once and the plan is compared twice.
    const plan = await plain!.json();
    expect(plan).toMatchObject({ code: 200, datas: { id: '5001' } });
    expect(await packed!.json()).toEqual(plan);
  } finally {
    // Runs after a failed expectation too, so the extra server doesn't outlive the test.
    await open.close();
  }
});
