/*
 * Takes a running backend through the life of an account over HTTP: signing in, changing
 * passwords, numbers and names, opening a store and passing its products on. One backend serves
 * the file. Before a test its state is reset and `owner` signs in anew as demo, so changes made by
 * one test need no undoing. Ordinary calls go through the client, while sent codes and the clock
 * are reached under `__test`. Two tests stand apart: one loads the password hashing of this
 * process, the other starts backends of its own on an old database file.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { type RunningBackend, startBackend } from '../../backend/server';
import { Db } from '../../backend/state/Db';
import { hashPassword } from '../../backend/state/members/Members';
import { SCHEMA } from '../../backend/state/schema';
import { Client, startForTest } from './client';

let backend: RunningBackend;
let owner: Client;

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
// The reset comes first, so that the key held by `owner` belongs to the fresh state.
beforeEach(async () => {
  await fetch(`${backend.url}__test/reset`, { method: 'POST' });
  owner = await new Client(backend.url).signIn('demo');
});

describe('a clerk of two stores', () => {
  const clerk = { username: 'agent', password: DEMO_PASSWORD };

  test('chooses one, and sees that one only', async () => {
    // The owner's client merely carries this call; the fields name the clerk. The answer maps
    // store ids to names, and the clerk has to pick one of them to sign in.
    const { datas } = await owner.call('account login/checkClerkLogin', clerk);
    expect(datas).toEqual({ 125: '栎岸演示门店', 126: '青溪演示店' });
    for (const [id, name] of Object.entries(datas as object)) {
      const client = await new Client(backend.url).signIn('agent', id);
      expect((await client.call('account stores/getStoreOne')).datas).toMatchObject({
        store_id: id,
        store_name: name,
        parent_id: '100',
        server_ip: new URL(backend.url).host,
      });
      // The same key is tried at a second server, which must agree on the chosen store.
      expect((await client.call('platform member_index/index')).datas.member_info.store_id).toBe(id);
    }
    // Name and password are right here, so the refusal rests on the store alone: 127 is not among
    // the two offered above.
    const wrong = await owner.call('account login/clerkweb', { ...clerk, store_id: '127' });
    expect(wrong).toEqual({ code: 400, datas: { error: '您不是该门店的店员' } });
  });

  test('an owner is no clerk', async () => {
    const reply = await owner.call('account login/checkClerkLogin', { username: 'demo', password: DEMO_PASSWORD });
    expect(reply.code).toBe(400);
  });
});

test('the mobile number serves as a name, and shares its lock', async () => {
  const signIn = (userName: string, password: string) =>
    owner.call('account login/account', { key: '', userName, password });
  expect((await signIn('13000000001', DEMO_PASSWORD)).code).toBe(200);
  // The tries run one after another, and the member name below is locked by them. Wrong passwords
  // are therefore counted for the member, not for the text typed as a name.
  for (let i = 0; i < 5; i++) await signIn('13000000001', 'x');
  expect((await signIn('demo', DEMO_PASSWORD)).datas).toMatch(/稍后再试/);
});

test('what the phone’s home asks for', async () => {
  expect((await owner.call('account center/setcenter')).datas).toEqual({
    userid: '901',
    member_name: 'demo',
    mobile: '13000000001',
    nickname: '林演示',
    wx_name: '林师傅',
    is_clerk: '1',
    clerk_id: '901',
    is_storeorder: '1',
  });
  const trainee = await new Client(backend.url).signIn('trainee');
  expect((await trainee.call('account center/setcenter')).datas.is_storeorder).toBe('2');

  const clerks = (await owner.call('account clerk/list', { pageSize: 9999 })).datas.list as { clerk_id: string }[];
  // Other clerks may be in the list, so these three need only be among them. The owner's own
  // clerk_id, 901 as seen above, must not be.
  expect(clerks.map(({ clerk_id }) => clerk_id)).toEqual(expect.arrayContaining(['c1', 'c4', 'c5']));
  expect(clerks).not.toContainEqual(expect.objectContaining({ clerk_id: '901' }));

  const { dit_ad1, dit_ad2 } = (await owner.call('erp setprint_setting/getone', { ditid: '7' })).datas;
  expect(dit_ad2).toBe('');
  // The picture's path is appended to the backend's address as it stands, then fetched to prove
  // that it leads to a real file.
  expect((await fetch(backend.url + dit_ad1)).headers.get('content-type')).toBe('image/jpeg');
  expect((await owner.call('platform getapi/form_type', { id: 1, sid: 7 })).datas).toContainEqual({ 21: '标准单' });
});

describe('an account in its member’s hands', () => {
  const PHONE = '13000000001';
  // Without a body `body` stays undefined, which matters for GET: fetch throws if such a request
  // is given one.
  const control = async (method: string, path: string, body?: object): Promise<any> =>
    (await fetch(`${backend.url}__test/${path}`, { method, body: body && JSON.stringify(body) })).json();
  // Has a code sent and reads it back from the test address, since there is no phone to receive
  // it. A successful sending answers with the bare number 200, not with a record. Asking twice for
  // one number without moving the clock fails at the expectation.
  const codeFor = async (mobile: string): Promise<string> => {
    expect(await owner.call('account seccode/sendcode', { mobile })).toBe(200);
    return (await control('GET', `codes?mobile=${mobile}`)).code;
  };
  const signIn = async (userName: string, password: string): Promise<number> =>
    (await owner.call('account login/account', { key: '', userName, password })).code;
  // Any call that needs a session would do; this one changes nothing the tests look at.
  const isAlive = async (client: Client): Promise<boolean> => (await client.call('erp setting/list')).code === 200;

  test('a password is changed with the old one, and ends the other sessions', async () => {
    const other = await new Client(backend.url).signIn('demo');
    const change = (oPassword: string) => owner.call('account center/changepass', { oPassword, password: 'neu 1234' });
    expect((await change('x')).code).toBe(400);
    expect((await change(DEMO_PASSWORD)).code).toBe(200);
    // The session that made the change lives on, while the second one of the same member has
    // ended.
    expect([await isAlive(owner), await isAlive(other)]).toEqual([true, false]);
    expect([await signIn('demo', DEMO_PASSWORD), await signIn('demo', 'neu 1234')]).toEqual([400, 200]);
    // Members without a password of their own keep the common one.
    expect(await isAlive(await new Client(backend.url).signIn('clerk'))).toBe(true);
  });

  test('a forgotten one is set with a code, once', async () => {
    const verify = await codeFor(PHONE);
    const fields = { mobile: PHONE, verify, password: 'neu 1234', type: 1 };
    const reset = (more = {}) => owner.call('account index/resetPassword', { ...fields, key: '', ...more });
    // Looking at a code does not use it up: the resets below send the same one. Nor does the
    // refused attempt with type 2.
    expect((await owner.call('account index/validity', { key: '', mobile: PHONE, verify })).code).toBe(200);
    expect((await reset({ type: 2 })).datas.error).toMatch(/门店账号.*“门店登录”/); // no clerk has this number
    expect((await reset()).code).toBe(200);
    // Unlike a change with the old password, a reset ends the owner's session too.
    expect([await isAlive(owner), await signIn('demo', 'neu 1234')]).toEqual([false, 200]);
    expect((await reset()).code).toBe(400);
  });

  test('codes run out by time, by tries and by number', async () => {
    const check = async (verify: string): Promise<number> =>
      (await owner.call('account index/validity', { mobile: PHONE, verify })).code;
    const send = () => owner.call('account seccode/sendcode', { mobile: PHONE });
    const late = await codeFor(PHONE);
    expect(await send()).toBe(502);
    // 301 seconds are too long for the code, and long enough for the next one to be sent.
    await control('POST', 'clock', { add: 301 });
    expect(await check(late)).toBe(400);
    const guessed = await codeFor(PHONE);
    // Five wrong tries spoil the code, so that even the right one is refused afterwards.
    for (let i = 0; i < 5; i++) await check('wrong');
    expect(await check(guessed)).toBe(400);
    // With the two codes above, these make five for the number, sent at 0, 301, 362, 423 and 484
    // seconds. The sixth, at 545, is refused although the pause of 61 seconds was kept.
    for (let i = 0; i < 3; i++) {
      await control('POST', 'clock', { add: 61 });
      expect(await send()).toBe(200);
    }
    await control('POST', 'clock', { add: 61 });
    expect(await send()).toBe(502);
    expect(await owner.call('account seccode/sendcode', { mobile: '12345' })).toBe(503);
  });

  test('a number moves with the password or with a code on the old phone', async () => {
    const [mobile, taken] = ['13900000000', '13000000011'];
    // Has a new code sent to the target number at each use, so two moves to the same number need
    // the clock moved between them. A password can be added through `more`.
    const move = async (to: string, more = {}) =>
      owner.call('account center/upmobile', { mobile: to, verify: await codeFor(to), ...more });
    expect((await move(mobile)).datas.error).toMatch(/原手机号/);
    // Confirming a code from the old phone is remembered by the backend, and the next move
    // succeeds without a password.
    await owner.call('account center/validity', { mobile: PHONE, verify: await codeFor(PHONE) });
    await control('POST', 'clock', { add: 61 });
    expect((await move(mobile)).code).toBe(200);
    expect((await owner.call('account center/setcenter')).datas.mobile).toBe(mobile);

    // The number belongs to the clerk. This call will not take it over, but the move below does,
    // with a code sent to that number and the password. The clerk is then left without one.
    expect((await owner.call('account stores/mobilesUpdate', { member_mobile: taken })).code).toBe(400);
    expect((await move(taken, { password: DEMO_PASSWORD })).code).toBe(200);
    const clerk = await new Client(backend.url).signIn('clerk');
    expect((await clerk.call('account center/setcenter')).datas.mobile).toBe('');
  });

  test('a new name keeps the session, and can’t be somebody else’s', async () => {
    const rename = (member_name: string, password = DEMO_PASSWORD) =>
      owner.call('account center/updateMember', { member_name, password });
    expect((await rename('clerk')).code).toBe(400);
    expect((await rename('boss', 'x')).code).toBe(400);
    expect((await rename('boss')).code).toBe(200);
    expect(await isAlive(owner)).toBe(true);
    expect([await signIn('demo', DEMO_PASSWORD), await signIn('boss', DEMO_PASSWORD)]).toEqual([400, 200]);
    // The effect is looked for on the owner, whose userid is 901, although the call sends another
    // id.
    await owner.call('account center/delwx', { member_id: 902 });
    expect((await owner.call('account center/setcenter')).datas.wx_name).toBe('');
  });

  test('a new store joins after a while', async () => {
    const request = {
      member_name: 'newshop',
      member_truename: '钱新店',
      member_mobile: '13900000001',
      member_passwd: 'abc123',
      store_name: '石桥新店',
      area_arr: '20,202,20201',
      key: '',
    };
    const { datas } = await owner.call('erp index/preRegedit', request);
    expect(datas.store_id).toMatch(/^[0-9a-f]{32}$/);
    const state = async () => (await owner.call('erp index/getPreStore', { store_id: datas.store_id })).datas.state;
    expect(await state()).toBe(4);
    const ask = (name: string, password: string) =>
      owner.call('account login/account', { key: '', userName: name, password });
    expect((await ask('newshop', 'abc123')).datas).toContain('正在审核中');
    // Only the right password learns that the store is still waiting. A wrong one gets the usual
    // refusal, which does not tell that the name exists.
    expect((await ask('newshop', 'abc124')).datas).toBe('用户名或密码错误');
    await control('POST', 'clock', { add: 31 });
    const opened = await owner.call('account login/account', { key: '', userName: 'newshop', password: 'abc123' });
    // The array is filled in order, so the state is asked for after the sign-in that succeeded: 4
    // has become 1.
    expect([opened.code, await state()]).toEqual([200, 1]);

    const shop = new Client(backend.url);
    // The key stands beside `datas` in the reply, outside the declared type, hence the cast. It is
    // set by hand because this sign-in did not go through `signIn` of the new client.
    shop.key = (opened as unknown as { ukey: string }).ukey;
    expect((await shop.call('account stores/getStoreOne')).datas).toMatchObject({
      store_name: '石桥新店',
      seller_name: '钱新店',
      area_info: '西岭省 石桥市 桥头区',
      parent_id: '100',
    });
    expect((await shop.call('platform orders/list')).datas.list).toEqual([]);
    // The same request again is refused, and so is its number when checked below, as the new store
    // now holds it.
    expect((await owner.call('erp index/preRegedit', request)).code).toBe(400);
    const free = await owner.call('account index/validatorMembers', { member_mobile: '13900000001' });
    expect(free.code).toBe(400);
  });
});

test('many who sign in at once leave room for everybody else', async () => {
  let done = 0;
  const all = Array.from({ length: 20 }, () => hashPassword('x').then(() => done++));
  await stat('.'); // files are read by the same threads
  // If hashing took all the threads, `stat` would wait behind most of the twenty. Coming back
  // before ten are done shows that a thread was left for it.
  expect(done).toBeLessThan(10);
  await Promise.all(all);
});

describe('pages', () => {
  const open = (key: string) => fetch(`${backend.url}appshare/home?key=${key}&t=1`);

  test('the showcase opens with the key in its address, and may only run its own script', async () => {
    const reply = await open(owner.key);
    expect(await reply.text()).toContain('data-pro_id="1201"');
    const policy = reply.headers.get('content-security-policy');
    expect(policy).toMatch(/default-src 'none'.*script-src 'sha256-[^;]+;.* frame-ancestors 'self' http/);
    // The session key is part of the page's address, and a referrer would hand it to the next
    // site.
    expect(reply.headers.get('referrer-policy')).toBe('no-referrer');
    expect(reply.headers.get('access-control-allow-origin')).toBeNull();
  });

  test('what the store passes on shows its products to anybody, and no way in', async () => {
    // Takes the first link on the owner's page. It is then opened without a key, as a customer
    // would.
    const [, link] = /data-href="([^"]+)"/.exec(await (await open(owner.key)).text())!;
    const shown = await (await fetch(link!)).text();
    expect(shown).toMatch(/栎岸演示门店[^]*13000000001[^]*平开窗/);
    expect(shown).not.toMatch(/data-action|去设计/);
    // The link ends in digits. With others in their place it is refused, so it can't be altered to
    // show something else.
    expect((await fetch(link!.replace(/\d+$/, '999'))).status).toBe(400);
  });

  test('without a session it says so', async () => {
    const reply = await open('x');
    expect([reply.status, await reply.text()]).toEqual([401, expect.stringContaining('登录已过期')]);
  });
});

test('a database of an older program keeps its plans', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'backend-'));
  // Only the first step of the schema is applied, which gives the tables of an older program.
  const old = new Db(join(dataDir, 'backend.db'), SCHEMA.slice(0, 1));
  const plan = ['125', 'c1', 1700000000, JSON.stringify({ planname: '旧方案' }), '{}'];
  old.run('INSERT INTO plan (id, store_id, clerk_id, created, record, scheme) VALUES (9000, ?, ?, ?, ?, ?)', ...plan);
  old.run('PRAGMA user_version = 0');
  old.close();
  // The first start meets the old file, the second one what the first has left. The plan must
  // outlast both.
  for (let start = 0; start < 2; start++) {
    const program = await startBackend({ port: 0, dataDir });
    const client = await new Client(program.url).signIn('demo');
    expect((await client.call('platform userplan/getone', { id: 9000 })).datas.planname).toBe('旧方案');
    await program.close();
  }
  rmSync(dataDir, { recursive: true });
});
