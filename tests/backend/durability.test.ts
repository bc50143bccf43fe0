/*
 * Kills the backend amid parallel saves, starts it again on the same data and checks that each
 * confirmed save is in the database once. The loops share the counter, the map of confirmed names
 * and the list of unanswered saves. Those are repeated with their old request_id before a second
 * team works up to the full number. The database is opened directly only after the last kill of
 * that phase; start times are judged at the end.
 */
import { join } from 'node:path';
import { BackendProgram } from '@tests/fixtures/BackendProgram';
import { afterEach, expect, test } from 'vitest';
import { Db } from '../../backend/state/Db';
import { Client, type Fields, planFields } from './client';

const program = new BackendProgram();
const { dataDir } = program;
const kill = (): Promise<void> => program.kill();

afterEach(() => program.remove());

async function start(): Promise<{ url: string; ms: number }> {
  const began = performance.now();
  const url = await program.start();
  // The time includes a first answered call, so it measures when the program is of use, not just
  // when it has an address.
  await new Client(url).call('erp area/get_allarea');
  return { url, ms: performance.now() - began };
}

test('what was confirmed outlives a killed program', async () => {
  const SAVES = 1000;
  const CLIENTS = 16;
  const PREFIX = '方案 ';
  /** By plan: the name of its last confirmed save. */
  const plans = new Map<string, string>();
  let confirmed = 0;
  /** Saves that got no answer. */
  const lost: Fields[] = [];

  const run = async (client: Client, enough: number): Promise<void> => {
    // Kept per loop, so a loop replaces only plans that it made itself.
    let last: string | undefined;
    // The counter is shared and read before sending, so when it reaches 1000 the other 15 loops
    // may still add one save each. With Infinity a loop ends only when a call fails.
    for (let turn = 0; confirmed < enough; turn++) {
      const name = PREFIX + Math.random();
      // Every other save replaces the plan made before.
      const planid = turn % 2 ? last! : '';
      // The random name is also the request_id, which lets a repeated save be recognised and its
      // name be found again later.
      const wish = planFields(name, { planid, request_id: name });
      try {
        const { datas } = await client.call('platform userplan/create', wish);
        plans.set((last = datas.planid as string), name);
        confirmed++;
      } catch {
        // A loop stops at its first failure, hence exactly one lost save per loop: 16 after the
        // kill.
        lost.push(wish);
        return;
      }
    }
  };
  const team = async (url: string, enough: number): Promise<void> => {
    const client = await new Client(url).signIn('demo');
    await Promise.all(Array.from({ length: CLIENTS }, () => run(client, enough)));
  };

  const first = await start();
  const working = team(first.url, Infinity);
  while (confirmed < SAVES / 2) await new Promise((resolve) => setTimeout(resolve, 5));
  await kill();
  // The loops note their last failures only after the kill, so lost is complete only once they
  // have all ended.
  await working;
  expect(lost).toHaveLength(CLIENTS);

  const second = await start();
  const again = await new Client(second.url).signIn('demo');
  for (const wish of lost) {
    // The save may or may not have been stored before the kill. Sent again with the same
    // request_id, it must come to one plan either way.
    const { datas } = await again.call('platform userplan/create', wish);
    plans.set(datas.planid as string, wish.request_id as string);
  }
  await team(second.url, SAVES);
  await kill();

  const db = new Db(join(dataDir, 'backend.db'), []);
  const stored = db
    .all<{ id: number; record: string; scheme: string }>('SELECT id, record, scheme FROM plan')
    .map(({ id, record, scheme }) => ({ id: String(id), name: JSON.parse(record).planname as string, scheme }))
    .filter(({ name }) => name.startsWith(PREFIX));
  // None is there twice, also where only the answer was lost.
  expect(new Map(stored.map(({ id, name }) => [id, name]))).toEqual(plans);
  // Record and drawing are of the same save.
  expect(stored.filter(({ name, scheme }) => name !== JSON.parse(scheme).name)).toEqual([]);
  expect(db.all('PRAGMA integrity_check')).toEqual([{ integrity_check: 'ok' }]);
  expect(db.all('PRAGMA foreign_key_check')).toEqual([]);
  db.close();

  expect(confirmed).toBeGreaterThanOrEqual(SAVES);
  // The best start counts: other tests take their share of the machine meanwhile.
  const LIMIT = 4000;
  let best = Math.min(first.ms, second.ms);
  // Further starts, at most five, are made only while the best time is still 4000 ms or more.
  for (let i = 0; i < 5 && best >= LIMIT; i++) {
    best = Math.min(best, (await start()).ms);
    await kill();
  }
  expect(best).toBeLessThan(LIMIT);
  if (process.env.TIMES) console.log(first.ms, second.ms, confirmed, stored.length);
}, 180_000);
