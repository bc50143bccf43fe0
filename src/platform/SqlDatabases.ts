import type { Database, SqlJsStatic } from 'sql.js';
import type { Files } from './Phone';

export type SqlValue = string | number | null;
export type Statement = readonly [sql: string, values?: readonly SqlValue[]];

/** Databases of the phone, by name. What fails rejects with a `DatabaseError`. */
export interface Databases {
  /** Makes the file when there is none. */
  open(name: string, path: string): Promise<void>;
  close(name: string): Promise<void>;
  /** Runs all of the statements or none, and is done when the file is written. */
  run(name: string, ...statements: Statement[]): Promise<void>;
  select(name: string, ...statement: Statement): Promise<Record<string, SqlValue>[]>;
}

/** How phones number their failures. */
export const DATABASE_CLOSED = -1401;
export const DATABASE_OPEN = -1402;
export const DATABASE_READ_ONLY = -1403;
export const DATABASE_FAILED = -1404;

export class DatabaseError extends Error {
  override readonly name = 'DatabaseError';

  constructor(
    readonly code: number,
    message: string,
  ) {
    super(message);
  }
}

/** SQLite in a page, kept in the phone's files. */
export class SqlDatabases implements Databases {
  private readonly opened = new Map<string, { readonly database: Database; readonly path: string }>();
  private last: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly files: Files,
    /** SQLite is loaded when the first database is opened. */
    private readonly load: () => Promise<SqlJsStatic>,
  ) {}

  open(name: string, path: string): Promise<void> {
    return this.queue(async () => {
      if (this.opened.has(name)) throw new DatabaseError(DATABASE_OPEN, `${name} is open`);
      if (path.startsWith('_www')) throw new DatabaseError(DATABASE_READ_ONLY, `${path} is read-only`);
      const { Database } = await this.load();
      const content = (await this.files.exists(path)) ? await (await this.files.read(path)).arrayBuffer() : null;
      this.opened.set(name, { database: new Database(content && new Uint8Array(content)), path });
    });
  }

  close(name: string): Promise<void> {
    return this.queue(async () => {
      this.find(name).database.close();
      this.opened.delete(name);
    });
  }

  run(name: string, ...statements: Statement[]): Promise<void> {
    return this.queue(async () => {
      const { database, path } = this.find(name);
      database.run('BEGIN');
      try {
        for (const [sql, values = []] of statements) database.run(sql, [...values]);
        database.run('COMMIT');
      } catch (error) {
        database.run('ROLLBACK');
        throw error;
      }
      await this.files.write(path, new Blob([database.export() as Uint8Array<ArrayBuffer>]));
    });
  }

  select(name: string, ...[sql, values = []]: Statement): Promise<Record<string, SqlValue>[]> {
    return this.queue(async () => {
      const statement = this.find(name).database.prepare(sql, [...values]);
      try {
        const rows: Record<string, SqlValue>[] = [];
        while (statement.step()) rows.push(statement.getAsObject() as Record<string, SqlValue>);
        return rows;
      } finally {
        statement.free();
      }
    });
  }

  private find(name: string): { readonly database: Database; readonly path: string } {
    const found = this.opened.get(name);
    if (!found) throw new DatabaseError(DATABASE_CLOSED, `${name} is not open`);
    return found;
  }

  /** One at a time, in the order in which they were asked for. */
  private queue<T>(work: () => Promise<T>): Promise<T> {
    const result = this.last.then(work).catch((error: unknown) => {
      if (error instanceof DatabaseError) throw error;
      throw new DatabaseError(DATABASE_FAILED, error instanceof Error ? error.message : String(error));
    });
    this.last = result.catch(() => {});
    return result;
  }
}
