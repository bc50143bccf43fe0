import Database from 'libsql';
import type { StoredRecord } from './readers';

/** What may be bound: anything else ends the whole process inside the library. */
export type Value = string | number | null | Buffer;

/** Why nothing can be stored any more, as a sentence; undefined for errors of another kind. */
export function storageProblem(error: unknown): string | undefined {
  const { code = '', message = '' } = (error ?? {}) as { code?: string; message?: string };
  if (code === 'SQLITE_FULL' || code === 'ENOSPC') return 'The disk is full.';
  // A folder below a read-only one is said to be missing, even while it is being made.
  if (
    /^SQLITE_(READONLY|CANTOPEN|PERM)|^(EACCES|EPERM|EROFS|ENOTDIR|EEXIST)$/.test(code) ||
    (code === 'ENOENT' && /mkdir/.test(message)) ||
    /ConnectionFailed/.test(message)
  )
    return "The folder can't be written to.";
  return /^SQLITE_(IOERR|CORRUPT|NOTADB)/.test(code)
    ? `The database is damaged or its disk is failing (${code}).`
    : undefined;
}

/** What a row holds beside its columns. */
export const recordOf = ({ record }: { readonly record: string }): StoredRecord => JSON.parse(record) as StoredRecord;

/** The id that a client names a row by; of none, where it can't be one. */
export const rowID = (text: string): number => (/^\d{1,15}$/.test(text) ? Number(text) : -1);

/** `:memory:` or a file; a change is on disk when `run` or `transaction` returns. */
export class Db {
  private readonly file: Database.Database;
  private readonly statements = new Map<string, Database.Statement>();

  /** @param steps that make the tables; those that the file has taken already are left out */
  constructor(path: string, steps: readonly string[]) {
    this.file = new Database(path, { timeout: 5000 });
    this.file.pragma('journal_mode = WAL');
    this.file.pragma('synchronous = FULL');
    this.file.pragma('foreign_keys = ON');
    this.transaction(() => {
      const { user_version: taken } = this.get<{ user_version: number }>('PRAGMA user_version')!;
      for (const step of steps.slice(taken)) this.file.exec(step);
      // Always written, so that a read-only folder is found now, and not at the first save.
      this.file.exec(`PRAGMA user_version = ${Math.max(taken, steps.length)}`);
    });
  }

  /**
   * Blobs come back from `get` only. A text of a stored record is read from the record: half an emoji in what
   * `json_extract` answers ends the whole process.
   */
  all<T>(sql: string, ...values: Value[]): T[] {
    return this.prepare(sql).all(values) as T[];
  }

  get<T>(sql: string, ...values: Value[]): T | undefined {
    return this.prepare(sql).get(values) as T | undefined;
  }

  /** The id of a new row. */
  run(sql: string, ...values: Value[]): number {
    return Number(this.prepare(sql).run(values).lastInsertRowid);
  }

  /**
   * Adds a row. @returns its id
   * @param row by columns: the program's own words, never a call's, nor what `get` has read, which has more keys
   */
  insert(table: string, row: Readonly<Record<string, Value>>): number {
    const columns = Object.keys(row);
    const places = columns.map(() => '?');
    return this.run(
      `INSERT INTO ${table} (${columns.join(', ')}) VALUES (${places.join(', ')})`,
      ...Object.values(row),
    );
  }

  /** The highest id that a table has given, also to a row that is gone. */
  lastID(table: string): number {
    return this.get<{ seq: number }>('SELECT seq FROM sqlite_sequence WHERE name = ?', table)?.seq ?? 0;
  }

  /** New rows of a table get ids beyond the given one. */
  startIDs(table: string, last: number): void {
    const known = this.get<{ seq: number }>('SELECT seq FROM sqlite_sequence WHERE name = ?', table);
    if (!known) this.insert('sqlite_sequence', { name: table, seq: last });
    else if (known.seq < last) this.run('UPDATE sqlite_sequence SET seq = ? WHERE name = ?', last, table);
  }

  /** All of the work or nothing. One inside another belongs to it. */
  transaction<T>(work: () => T): T {
    if (this.file.inTransaction) return work();
    this.file.exec('BEGIN IMMEDIATE');
    try {
      const result = work();
      this.file.exec('COMMIT');
      return result;
    } catch (error) {
      // A full disk has ended the transaction already, and the first error tells that.
      if (this.file.inTransaction) this.file.exec('ROLLBACK');
      throw error;
    }
  }

  /** Empties all tables and starts their ids anew. */
  clear(): void {
    const tables = this.all<{ name: string }>("SELECT name FROM sqlite_schema WHERE type = 'table'");
    this.transaction(() => {
      this.file.exec('PRAGMA defer_foreign_keys = ON'); // whatever the order of the tables
      for (const { name } of tables) this.file.exec(`DELETE FROM "${name}"`);
    });
  }

  close(): void {
    this.file.close();
  }

  private prepare(sql: string): Database.Statement {
    let statement = this.statements.get(sql);
    if (!statement) this.statements.set(sql, (statement = this.file.prepare(sql)));
    return statement;
  }
}
