import { phone } from '@phone/platform/Phone';
import {
  DATABASE_CLOSED,
  DATABASE_FAILED,
  DATABASE_OPEN,
  DATABASE_READ_ONLY,
  type DatabaseError,
  type Statement,
} from '@phone/platform/SqlDatabases';
import type { Outcome } from './files/settle';

const NAME = 'cacheDB';
const PATH = '_doc/url.db';

const ERRORS: Readonly<Record<number, string>> = {
  [DATABASE_CLOSED]: '数据库没有打开',
  [DATABASE_OPEN]: '数据库已经打开',
  [DATABASE_READ_ONLY]: 'WWW目录下的数据库只有读权限',
  [DATABASE_FAILED]: '其他错误',
};

/** A reply that is kept by its address. */
export interface UrlRow {
  readonly uid: number;
  readonly url: string;
  readonly content: string;
  readonly time: string;
}

/** The bundle that was installed last. */
export interface VersionRow {
  readonly uid: number;
  readonly type: string;
  readonly version: string;
}

export type VersionOutcome<T> =
  { readonly code: 200; readonly data: T } | { readonly code: 400; readonly data: { readonly error: string } };

async function settle<T>(work: Promise<T>): Promise<Outcome<T>> {
  try {
    return { suc: true, msg: await work };
  } catch (error) {
    const { code, message } = error as DatabaseError;
    console.log(JSON.stringify({ code, message }));
    return { suc: false, msg: ERRORS[code] ?? '' };
  }
}

async function settleVersion<T>(work: Promise<T>): Promise<VersionOutcome<T>> {
  const { suc, msg } = await settle(work);
  return suc ? { code: 200, data: msg } : { code: 400, data: { error: msg } };
}

const run = (...statements: Statement[]): Promise<void> => phone.databases.run(NAME, ...statements);
const select = <T>(...statement: Statement): Promise<T[]> =>
  phone.databases.select(NAME, ...statement) as Promise<unknown[]> as Promise<T[]>;

export const openDB = (): Promise<Outcome<void>> => settle(phone.databases.open(NAME, PATH));
export const closeDB = (): Promise<Outcome<void>> => settle(phone.databases.close(NAME));

async function createMissing(table: string, columns: string): Promise<void> {
  const found = await select('SELECT name FROM sqlite_master WHERE type = ? AND name = ?', ['table', table]);
  if (!found.length) await run([`CREATE TABLE ${table} (${columns})`]);
}

/** Both tables. */
export function createTab(): Promise<Outcome<void>> {
  console.log('创建数据库表');
  void createVersion();
  return settle(
    createMissing(
      'urlTab',
      `uid INTEGER PRIMARY KEY AUTOINCREMENT, url VARCHAR(1000), content TEXT,
       time TIMESTAMP NOT NULL DEFAULT CURRENT_TIMESTAMP`,
    ),
  );
}

export async function createVersion(): Promise<void> {
  const columns = 'uid integer primary key autoincrement, type varchar(255), version text';
  await settle(createMissing('WGTVersion', columns));
}

export const insertTab = (url: string, content: string): Promise<Outcome<void>> =>
  settle(run(['INSERT INTO urlTab (url, content) VALUES (?, ?)', [url, content]]));

/** All rows of an address, or one page of the whole table. */
export const selectTab = (url = '', page = 1, size = 10): Promise<Outcome<UrlRow[]>> =>
  settle(
    url
      ? select('SELECT uid, url, content, time FROM urlTab WHERE url = ?', [url])
      : select('SELECT uid, url, content, time FROM urlTab LIMIT ? OFFSET ?', [size, size * (page - 1)]),
  );

export const countTab = (): Promise<Outcome<{ num: number }[]>> => settle(select('SELECT count(*) AS num FROM urlTab'));

/** Empties the table. */
export const deleteTab = (): Promise<Outcome<void>> => settle(run(['DELETE FROM urlTab']));

/** Replaces what is known of the installed bundle. */
export const insertVersion = (type: string, version: string): Promise<VersionOutcome<true>> =>
  settleVersion(
    run(['DELETE FROM WGTVersion'], ['INSERT INTO WGTVersion (type, version) VALUES (?, ?)', [type, version]]).then(
      () => true as const,
    ),
  );

export const getVersion = (): Promise<VersionOutcome<VersionRow[]>> =>
  settleVersion(select('SELECT * FROM WGTVersion'));
