import type { Db, Value } from './Db';

/** Adds a file to a table of them. What it holds is stored apart, so that copies can share it. */
export function addFile(
  db: Db,
  table: 'plan_file' | 'upload',
  { body, ...file }: Readonly<Record<string, Value>> & { readonly body: Buffer },
): void {
  db.transaction(() => db.insert(table, { ...file, content: db.insert('content', { body }) }));
}
