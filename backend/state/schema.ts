/** Everything that changes while the back end runs; what the demo store brings along stays in memory. */
export const SCHEMA = `
CREATE TABLE IF NOT EXISTS session (
  hash TEXT PRIMARY KEY,
  member TEXT NOT NULL,
  expires INTEGER NOT NULL
) STRICT;

-- Ids are never used again: orders and shared links outlive a deleted plan.
CREATE TABLE IF NOT EXISTS plan (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  store_id TEXT NOT NULL,
  clerk_id TEXT NOT NULL,
  public INTEGER NOT NULL DEFAULT 0,
  folder INTEGER,
  folder_name TEXT,
  created INTEGER NOT NULL,
  record TEXT NOT NULL,
  scheme TEXT NOT NULL
) STRICT;
CREATE INDEX IF NOT EXISTS plan_store ON plan (store_id);

CREATE TABLE IF NOT EXISTS file (
  path TEXT PRIMARY KEY,
  plan INTEGER NOT NULL REFERENCES plan ON DELETE CASCADE,
  key TEXT NOT NULL,
  type TEXT NOT NULL,
  body BLOB NOT NULL
) STRICT;
CREATE INDEX IF NOT EXISTS file_plan ON file (plan);

CREATE TABLE IF NOT EXISTS report (
  id INTEGER PRIMARY KEY,
  time INTEGER NOT NULL,
  record TEXT NOT NULL
) STRICT;
`;
