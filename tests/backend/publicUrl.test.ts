/*
 * Starts the backend with and without a `publicUrl` and checks what depends on it: the addresses
 * in answers, the password demanded at the start, and whether a new shop gets in without anybody's
 * doing. The first test runs two backends in turn on one data folder, so that the second one reads
 * what the first has stored. Clients connect by the local port throughout, since the public
 * address leads nowhere here.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { startBackend } from '../../backend/server';
import { Client, planFields, png } from './client';

test('behind https all answers say so, also those that were stored before', async () => {
  // Port 0 lets the system choose a free one, so the second start may well get another port than
  // the first.
  const settings = { port: 0, dataDir: mkdtempSync(join(tmpdir(), 'address-')) };
  const before = await startBackend(settings);
  const owner = await new Client(before.url).signIn('demo');
  const imageBytes = `data:image/png;base64,${png(30, 20)}`;
  const photo = (await owner.call('platform userplan/upload_holeimg', { id: 1, imageBytes })).datas as string;
  const { planid: id } = (await owner.call('platform userplan/create', planFields('客厅', { holeList: photo }))).datas;
  expect((await owner.call('platform userplan/getone', { id })).datas.holeList).toEqual([photo]);
  await before.close();

  const shop = { ...settings, publicUrl: 'https://shop.example/' };
  await expect(startBackend(shop)).rejects.toThrow('BACKEND_PASSWORD'); // everybody knows the demo's
  // The same password is accepted once it is given expressly; what ends the start above is that
  // none was set.
  const after = await startBackend({ ...shop, password: DEMO_PASSWORD });
  const client = await new Client(`http://127.0.0.1:${after.port}/`).signIn('demo');
  // `photo` was stored under the first backend's address. Its beginning, `before.url`, is
  // exchanged for the public one and the rest stays the same.
  expect((await client.call('platform userplan/getone', { id })).datas).toMatchObject({
    plan_img: expect.stringMatching('^https://shop.example/data/') as string,
    holeList: [photo.replace(before.url, 'https://shop.example/')],
  });
  await after.close();
  rmSync(settings.dataDir, { recursive: true });
});

test.each([
  ['this machine', {}, 200],
  ['others, too', { publicUrl: 'https://shop.example' }, 400],
  ['others, too, and its owner says when', { publicUrl: 'https://shop.example', approveAfter: 60 }, 200],
])('a store that asks to join is let in by itself where the program serves %s', async (_who, settings, code) => {
  const backend = await startBackend({ port: 0, dataDir: ':memory:', password: DEMO_PASSWORD, ...settings });
  const stranger = new Client(`http://127.0.0.1:${backend.port}/`);
  const account = { member_name: 'newshop', member_mobile: '13900000001', member_passwd: 'abc123' };
  const shop = { member_truename: '钱新店', store_name: '石桥新店', area_arr: '20,202,20201' };
  expect((await stranger.call('erp index/preRegedit', { ...account, ...shop })).code).toBe(200);
  // Moves the date by an hour, also for the backend, which runs in this process. Timers aren't
  // faked, so requests go on as usual. The hour is enough for both cases that expect 200.
  vi.setSystemTime(Date.now() + 3600_000);
  const reply = await stranger.call('account login/account', { userName: 'newshop', password: 'abc123' });
  // Put back before the check below, so that a failing case doesn't leave its date to the next
  // one.
  vi.useRealTimers();
  await backend.close();
  expect(reply.code).toBe(code);
});
