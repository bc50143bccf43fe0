/**
 * Everything that changes while the back end runs; what the demo store brings along stays in memory. A database that
 * exists takes the steps it doesn't know yet, so a step that has once been used stays as it is.
 */
export const SCHEMA: readonly string[] = [
  `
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
`,
  `
-- Without a password of their own, members have the one that the program is started with.
CREATE TABLE member (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  name TEXT NOT NULL UNIQUE,
  truename TEXT NOT NULL,
  mobile TEXT NOT NULL,
  wx_name TEXT NOT NULL DEFAULT '',
  is_allowapp TEXT NOT NULL,
  salt BLOB,
  hash BLOB
) STRICT;
CREATE INDEX member_mobile ON member (mobile);

-- What a member is in a store; a clerk may work for several.
CREATE TABLE role (
  member INTEGER NOT NULL REFERENCES member ON DELETE CASCADE,
  store_id TEXT NOT NULL,
  clerk_id TEXT NOT NULL,
  is_clerk TEXT NOT NULL,
  is_f_order TEXT NOT NULL,
  lock_customer TEXT NOT NULL,
  is_storeorder TEXT NOT NULL,
  PRIMARY KEY (member, store_id)
) STRICT;

DROP TABLE session;
CREATE TABLE session (
  hash TEXT PRIMARY KEY,
  member INTEGER NOT NULL REFERENCES member ON DELETE CASCADE,
  store_id TEXT NOT NULL,
  expires INTEGER NOT NULL
) STRICT;

-- Those that have joined; the demo's own come with it.
CREATE TABLE store (
  store_id INTEGER PRIMARY KEY AUTOINCREMENT,
  record TEXT NOT NULL
) STRICT;
`,
];
