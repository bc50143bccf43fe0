import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { type RunningBackend, startBackend } from '../../backend/server';
import { Db } from '../../backend/state/Db';
import { SCHEMA } from '../../backend/state/schema';
import { Client, startForTest } from './client';

let backend: RunningBackend;
let owner: Client;

beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());
beforeEach(async () => {
  await fetch(`${backend.url}__test/reset`, { method: 'POST' });
  owner = await new Client(backend.url).signIn('demo');
});

describe('a clerk of two stores', () => {
  const clerk = { username: 'agent', password: DEMO_PASSWORD };

  test('chooses one, and sees that one only', async () => {
    const { datas } = await owner.call('account login/checkClerkLogin', clerk);
    expect(datas).toEqual({ 125: '栎岸演示门店', 126: '青溪演示店' });
    for (const [id, name] of Object.entries(datas as object)) {
      const client = await new Client(backend.url).signIn('agent', id);
      expect((await client.call('account stores/getStoreOne')).datas).toMatchObject({
        ...{ store_id: id, store_name: name, parent_id: '100', server_ip: new URL(backend.url).host },
      });
      expect((await client.call('platform member_index/index')).datas.member_info.store_id).toBe(id);
    }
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
  for (let i = 0; i < 5; i++) await signIn('13000000001', 'x');
  expect((await signIn('demo', DEMO_PASSWORD)).datas).toMatch(/稍后再试/);
});

test('what the phone’s home asks for', async () => {
  expect((await owner.call('account center/setcenter')).datas).toEqual({
    ...{ userid: '901', member_name: 'demo', mobile: '13000000001', nickname: '林演示', wx_name: '' },
    ...{ is_clerk: '1', clerk_id: '901', is_storeorder: '1' },
  });
  const trainee = await new Client(backend.url).signIn('trainee');
  expect((await trainee.call('account center/setcenter')).datas.is_storeorder).toBe('2');

  const clerks = (await owner.call('account clerk/list', { pageSize: 9999 })).datas.list as { clerk_id: string }[];
  expect(clerks.map(({ clerk_id }) => clerk_id)).toEqual(expect.arrayContaining(['c1', 'c4', 'c5']));
  expect(clerks).not.toContainEqual(expect.objectContaining({ clerk_id: '901' }));

  const { dit_ad1, dit_ad2 } = (await owner.call('erp setprint_setting/getone', { ditid: '7' })).datas;
  expect(dit_ad2).toBe('');
  expect((await fetch(backend.url + dit_ad1)).headers.get('content-type')).toBe('image/jpeg');
  expect((await owner.call('platform getapi/form_type', { id: 1, sid: 7 })).datas).toContainEqual({ 21: '标准单' });
});

describe('pages', () => {
  const open = (key: string) => fetch(`${backend.url}appshare/home?key=${key}&t=1`);

  test('the showcase opens with the key in its address, and may only run its own script', async () => {
    const reply = await open(owner.key);
    expect(await reply.text()).toContain('data-pro_id="1201"');
    const policy = reply.headers.get('content-security-policy');
    expect(policy).toMatch(/default-src 'none'.*script-src 'sha256-[^;]+; frame-ancestors 'self'$/);
    expect(reply.headers.get('referrer-policy')).toBe('no-referrer');
    expect(reply.headers.get('access-control-allow-origin')).toBeNull();
  });

  test('without a session it says so', async () => {
    const reply = await open('x');
    expect([reply.status, await reply.text()]).toEqual([401, expect.stringContaining('登录已过期')]);
  });
});

test('a database of an older program keeps its plans', async () => {
  const dataDir = mkdtempSync(join(tmpdir(), 'backend-'));
  const old = new Db(join(dataDir, 'backend.db'), SCHEMA.slice(0, 1));
  const plan = ['125', 'c1', 1700000000, JSON.stringify({ planname: '旧方案' }), '{}'];
  old.run('INSERT INTO plan (id, store_id, clerk_id, created, record, scheme) VALUES (9000, ?, ?, ?, ?, ?)', ...plan);
  old.run('PRAGMA user_version = 0');
  old.close();
  for (let start = 0; start < 2; start++) {
    const program = await startBackend({ port: 0, dataDir });
    const client = await new Client(program.url).signIn('demo');
    expect((await client.call('platform userplan/getone', { id: 9000 })).datas.planname).toBe('旧方案');
    await program.close();
  }
  rmSync(dataDir, { recursive: true });
});
