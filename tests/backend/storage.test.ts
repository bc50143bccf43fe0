/*
 * Takes the storage to its limits: places that can't hold data, a full disk, files shared between
 * plans, broken text, and a write that fails while the program runs. Some tests use `Db` and
 * `PlanFileStore` directly, others start a whole backend. What goes to disk lies in one temporary
 * folder, under a name per test, and is removed at the end. Where a full disk is played, a method
 * of `Db.prototype` is replaced, which affects every `Db` in this process until `mockRestore`.
 */
import { spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test, vi } from 'vitest';
import { startBackend } from '../../backend/server';
import { Db } from '../../backend/state/Db';
import { PlanFileStore } from '../../backend/state/plans/PlanFileStore';
import { SCHEMA } from '../../backend/state/schema';
import { Client, planFields } from './client';

const folder = mkdtempSync(join(tmpdir(), 'backend-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('a folder that can’t hold data ends the start with a sentence', () => {
  const file = join(folder, 'file');
  writeFileSync(file, '');
  // One place is a file, the other lies below a file. Neither can become a folder, whatever rights
  // the user has who runs the tests.
  for (const place of [file, join(file, 'below')]) {
    const args = ['--import', 'tsx', 'backend/main.ts', '--port', '0', '--data', place];
    // Runs as a process of its own, because its exit status and its two outputs are what is
    // checked: status 1, nothing on stdout, one sentence on stderr.
    const { status, stderr, stdout } = spawnSync(process.execPath, args, { encoding: 'utf8' });
    expect([status, stdout]).toEqual([1, '']);
    expect(stderr.trim()).toBe(`Data can't be kept in ${place}. The folder can't be written to.`);
  }
}, 20_000);

test('a full disk is named, and what was stored stays', () => {
  const db = new Db(join(folder, 'full.db'), ['CREATE TABLE t (text TEXT)']);
  db.run('INSERT INTO t VALUES (?)', 'first');
  // SQLite itself now refuses to grow the file beyond 20 pages. With its usual pages of 4096 bytes
  // that is 81920 bytes, while `fill` wants to add 100 * 4000 = 400000.
  db.all('PRAGMA max_page_count = 20');
  const fill = (): void =>
    void db.transaction(() => {
      // Some rows fit before the limit is hit. They must go with the transaction, so that the row
      // from before it is all that is left.
      for (let i = 0; i < 100; i++) db.run('INSERT INTO t VALUES (?)', 'x'.repeat(4000));
    });
  expect(fill).toThrow(/disk is full/);
  expect(db.all('SELECT text FROM t')).toEqual([{ text: 'first' }]);
  db.close();
});

test('copies share what their files hold until the last of them goes, also those of an older program', () => {
  const file = join(folder, 'shared.db');
  const sheet = {
    path: 'data/upload/plan/a.json',
    key: 'order_file',
    type: 'application/json',
    body: Buffer.from('{}'),
  };
  const addPlan = (db: Db): number =>
    db.insert('plan', { store_id: '125', clerk_id: 'c1', created: 0, record: '{}', scheme: '{}' });
  // The first eight steps of the schema make a database as an older program left it. There each
  // row of `plan_file` and `upload` has a body of its own.
  const old = new Db(file, SCHEMA.slice(0, 8));
  const plans = [addPlan(old), addPlan(old)];
  for (const plan of plans) old.insert('plan_file', { plan, ...sheet });
  old.insert('upload', { path: 'data/upload/wall/b.png', type: 'image/png', body: Buffer.from('wall') });
  old.close();

  // Opening the file with the whole schema carries out the remaining steps, which bring the bodies
  // into `content`, equal ones as one row.
  const db = new Db(file, SCHEMA);
  const files = new PlanFileStore(db, '');
  plans.push(addPlan(db));
  // The third plan gets its sheet by copying, the first two have theirs from the old database. So
  // both ways of sharing are tested.
  files.copy(plans[0]!, plans[2]!);
  const count = (): unknown => db.get<{ n: number }>('SELECT count(*) AS n FROM content')?.n;
  // Each round looks first and deletes then. The count is 2 in all three, one row for the `{}` of
  // the sheets and one for the wall picture; it falls to 1 after the last plan has gone.
  for (const plan of plans) {
    expect([files.sheet(plan, sheet.key), count()]).toEqual([{}, 2]);
    db.run('DELETE FROM plan WHERE id = ?', plan);
  }
  expect(count()).toBe(1);
  expect(String(db.get<{ body: Buffer }>('SELECT body FROM upload JOIN content ON id = content')?.body)).toBe('wall');
  db.close();
});

test('a disk that is full while the store moves in ends the start', async () => {
  // Each write by `run` fails as SQLite does on a full disk, with the code `SQLITE_FULL`. The
  // start must turn that into its sentence instead of passing on the raw message.
  const full = vi.spyOn(Db.prototype, 'run').mockImplementation(() => {
    throw Object.assign(new Error('database or disk is full'), { code: 'SQLITE_FULL' });
  });
  const dataDir = join(folder, 'small');
  await expect(startBackend({ port: 0, dataDir })).rejects.toThrow(
    `Data can't be kept in ${dataDir}. The disk is full.`,
  );
  full.mockRestore();
});

test('half an emoji ends nothing, whether it comes in or was stored by an older program', async () => {
  const dataDir = join(folder, 'half');
  const program = await startBackend({ port: 0, dataDir });
  // The mask picks the rights of group and others; 0 means that the owner alone has access.
  expect(statSync(dataDir).mode & 0o077, 'others read it').toBe(0);
  const client = await new Client(program.url).signIn('demo');
  // `String.raw` keeps the backslash, so this is JSON text with an escape for the first half of a
  // surrogate pair. The second half is missing.
  const half = String.raw`"花园\ud83d"`;
  // A second connection to the file of the running program. The empty list adds no schema steps,
  // and writing past the program plants the text as it is.
  const db = new Db(join(dataDir, 'backend.db'), []);
  db.run("UPDATE goods SET record = json_set(record, '$.install', json(?))", half);
  db.run("UPDATE customer SET record = json_set(record, '$.community_name', json(?))", half);
  const { id } = db.get<{ id: number }>('SELECT plan_id AS id FROM goods')!;
  db.close();
  expect((await client.call('platform userplan/getone', { id })).datas.install).toBe('花园\ud83d');

  const customer = `{"key":"${client.key}","true_name":"王","community_name":${half}}`;
  // Sent as ready JSON text, with the same escape in it.
  await client.post('mapi/index.php?app=client&fnn=create', 'application/json', customer);
  const { list: estates } = (await client.call('platform scheme_public/get_community')).datas;
  // All stored customers were given the same estate, so they yield one name, with its half kept.
  // The name that came in by the request has U+FFFD in place of the half.
  expect(estates.map(({ name }: { name: string }) => name)).toEqual(['花园\ud83d', '花园\ufffd']);
  await program.close();
});

test('it ends the program once the client has its answer', async () => {
  const onFailure = vi.fn<(reason: string) => void>();
  const program = await startBackend({ port: 0, dataDir: ':memory:', onFailure });
  const client = await new Client(program.url).signIn('demo');
  // Replaced after the sign-in, which may need to write itself. From here each transaction fails.
  const full = vi.spyOn(Db.prototype, 'transaction').mockImplementation(() => {
    throw Object.assign(new Error('database or disk is full'), { code: 'SQLITE_FULL' });
  });
  expect(await client.call('platform userplan/create', planFields('客厅'))).toMatchObject({ code: 400 });
  full.mockRestore();
  // The client got its 400 first. The reason then goes to `onFailure`, by which the caller learns
  // that the program can't go on.
  expect(onFailure).toHaveBeenCalledWith('The disk is full.');
  await program.close();
});
