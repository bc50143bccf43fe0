/*
 * Checks the small database that keeps replies by address and notes the installed bundle. Failures
 * come back as values instead of being thrown, and the database must be opened and its tables
 * created before rows can go in.
 */
import { beforeEach, expect, test } from 'vitest';
import {
  closeDB,
  countTab,
  createTab,
  deleteTab,
  getVersion,
  insertTab,
  insertVersion,
  openDB,
  selectTab,
  type UrlRow,
} from '@phone/comm/sql';
import { startPhone } from '../startPhone';

beforeEach(() => void startPhone());

const urls = async (...wish: Parameters<typeof selectTab>): Promise<string[]> =>
  ((await selectTab(...wish)).msg as UrlRow[]).map(({ url }) => url);

test('says what is wrong', async () => {
  expect(await createTab()).toEqual({ suc: false, msg: '数据库没有打开' });
  expect(await insertVersion('release', '1')).toEqual({ code: 400, data: { error: '数据库没有打开' } });
  await openDB();
  expect(await openDB()).toEqual({ suc: false, msg: '数据库已经打开' });
  expect(await countTab()).toEqual({ suc: false, msg: '其他错误' }); // no table yet
});

test('keeps replies by their address, over a restart', async () => {
  await openDB();
  await createTab();
  expect(await createTab()).toMatchObject({ suc: true });
  for (let i = 1; i <= 21; i++) await insertTab(`u${i}`, 'text');
  // An unescaped apostrophe would end the text inside an SQL statement.
  await insertTab("it's", '"quoted"');
  await closeDB();
  await openDB();
  // Pages hold ten rows, so the third begins with row 21 of 22.
  expect(await urls('', 3)).toEqual(['u21', "it's"]);
  expect(await urls("it's")).toEqual(["it's"]);
  expect(await countTab()).toEqual({ suc: true, msg: [{ num: 22 }] });
  expect(await deleteTab()).toMatchObject({ suc: true });
  expect(await urls()).toEqual([]);
});

test('knows one installed bundle', async () => {
  await openDB();
  await createTab();
  await insertVersion('release', '1.0.75');
  await insertVersion('alpha', '1.0.76');
  // The second version replaces the first, even though its type differs.
  expect(await getVersion()).toMatchObject({ code: 200, data: [{ type: 'alpha', version: '1.0.76' }] });
});
