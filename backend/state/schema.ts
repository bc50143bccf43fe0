/**
 * The tables for everything that changes while the back end runs; the demo store's own records stay in memory. A
 * database that exists takes the steps that are new to it, so a step that was used once must not change.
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
  `
-- The copy that an order has made for itself.
ALTER TABLE plan ADD COLUMN in_order INTEGER NOT NULL DEFAULT 0;

-- A file never changes, so copies of a plan share their paths.
CREATE TABLE plan_file (
  path TEXT NOT NULL,
  plan INTEGER NOT NULL REFERENCES plan ON DELETE CASCADE,
  key TEXT NOT NULL,
  type TEXT NOT NULL,
  body BLOB NOT NULL,
  PRIMARY KEY (plan, path)
) STRICT;
INSERT INTO plan_file SELECT path, plan, key, type, body FROM file;
DROP TABLE file;
CREATE INDEX plan_file_path ON plan_file (path);

CREATE TABLE customer (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  store_id TEXT NOT NULL,
  clerk_id TEXT NOT NULL,
  created INTEGER NOT NULL,
  record TEXT NOT NULL
) STRICT;
CREATE INDEX customer_store ON customer (store_id);

-- Orders of the stores (states 0 to 6), and those that the factory has made of them (10 and beyond). A deleted one
-- stays, since its number is never given again.
CREATE TABLE orders (
  order_id INTEGER PRIMARY KEY AUTOINCREMENT,
  store_id TEXT NOT NULL,
  clerk_id TEXT NOT NULL,
  factory INTEGER NOT NULL,
  source INTEGER REFERENCES orders,
  order_sn TEXT NOT NULL,
  state TEXT NOT NULL,
  intention INTEGER NOT NULL DEFAULT 0,
  share TEXT NOT NULL,
  created INTEGER NOT NULL,
  deleted INTEGER NOT NULL DEFAULT 0,
  record TEXT NOT NULL,
  UNIQUE (store_id, factory, order_sn)
) STRICT;
CREATE INDEX orders_state ON orders (store_id, factory, state);

CREATE TABLE goods (
  rec_id INTEGER PRIMARY KEY AUTOINCREMENT,
  order_id INTEGER NOT NULL REFERENCES orders,
  plan_id INTEGER NOT NULL,
  goods_sn TEXT NOT NULL,
  is_del TEXT NOT NULL DEFAULT '0',
  created INTEGER NOT NULL,
  record TEXT NOT NULL
) STRICT;
CREATE INDEX goods_order ON goods (order_id);
CREATE INDEX goods_plan ON goods (plan_id);

CREATE TABLE photo (
  name TEXT PRIMARY KEY,
  order_id INTEGER NOT NULL REFERENCES orders,
  type TEXT NOT NULL,
  created INTEGER NOT NULL,
  body BLOB NOT NULL
) STRICT;
CREATE INDEX photo_order ON photo (order_id);
`,
  `
-- For one of an order's windows, by whoever has its link. The token lets the same visitor add their contact.
CREATE TABLE vote (
  token TEXT PRIMARY KEY,
  order_id INTEGER NOT NULL REFERENCES orders,
  goods TEXT NOT NULL,
  voter TEXT NOT NULL,
  created INTEGER NOT NULL,
  contact TEXT NOT NULL DEFAULT ''
) STRICT;
CREATE INDEX vote_order ON vote (order_id, voter);
`,
  `
-- Published 3D models.
CREATE TABLE model (
  id INTEGER PRIMARY KEY AUTOINCREMENT,
  store_id TEXT NOT NULL,
  plan_id INTEGER NOT NULL,
  folder TEXT NOT NULL,
  created INTEGER NOT NULL,
  -- How often it has been published.
  version INTEGER NOT NULL DEFAULT 1,
  record TEXT NOT NULL
) STRICT;

-- Files that belong to no plan or order: of a model, or photos of walls.
CREATE TABLE upload (
  path TEXT PRIMARY KEY,
  model INTEGER REFERENCES model ON DELETE CASCADE,
  type TEXT NOT NULL,
  body BLOB NOT NULL
) STRICT;
CREATE INDEX upload_model ON upload (model);

-- A member's favourite series, and how often they have changed.
CREATE TABLE favourite (
  member INTEGER NOT NULL REFERENCES member ON DELETE CASCADE,
  sys_id TEXT NOT NULL,
  PRIMARY KEY (member, sys_id)
) STRICT;
ALTER TABLE member ADD COLUMN choices INTEGER NOT NULL DEFAULT 0;
`,
  `
-- Printed sheets that can be opened by a link for a while.
CREATE TABLE sheet (
  token TEXT PRIMARY KEY,
  member INTEGER NOT NULL REFERENCES member ON DELETE CASCADE,
  store_id TEXT NOT NULL,
  expires INTEGER NOT NULL,
  subject TEXT NOT NULL
) STRICT;
`,
  `
CREATE TABLE code (
  id INTEGER PRIMARY KEY,
  mobile TEXT NOT NULL,
  code TEXT NOT NULL,
  sent INTEGER NOT NULL,
  tries INTEGER NOT NULL DEFAULT 0
) STRICT;
CREATE INDEX code_mobile ON code (mobile);

-- Stores that ask to join: 4 waiting, 1 approved, 0 cancelled.
CREATE TABLE signup (
  id TEXT PRIMARY KEY,
  name TEXT NOT NULL,
  truename TEXT NOT NULL,
  mobile TEXT NOT NULL,
  salt BLOB NOT NULL,
  hash BLOB NOT NULL,
  store TEXT NOT NULL,
  created INTEGER NOT NULL,
  state INTEGER NOT NULL DEFAULT 4
) STRICT;

-- When the session's member has last proved to hold their phone.
ALTER TABLE session ADD COLUMN proved INTEGER NOT NULL DEFAULT 0;
`,
  `
-- Changes that were done, by the press of a button that asked for them, with their answers.
CREATE TABLE press (
  member INTEGER NOT NULL REFERENCES member ON DELETE CASCADE,
  call TEXT NOT NULL,
  id TEXT NOT NULL,
  time INTEGER NOT NULL,
  answer TEXT NOT NULL,
  PRIMARY KEY (member, call, id)
) STRICT;
CREATE INDEX press_time ON press (time);
`,
  `
-- What files hold. Copies share it, and it goes with the last of them.
CREATE TABLE content (
  id INTEGER PRIMARY KEY,
  body BLOB NOT NULL
) STRICT;
ALTER TABLE plan_file ADD COLUMN content INTEGER REFERENCES content;
ALTER TABLE upload ADD COLUMN content INTEGER REFERENCES content;

-- Files of plans with the same path are alike. They get even ids, the others odd ones.
INSERT INTO content SELECT 2 * min(rowid), body FROM plan_file GROUP BY path;
UPDATE plan_file SET content = (SELECT 2 * min(rowid) FROM plan_file AS other WHERE other.path = plan_file.path);
INSERT INTO content SELECT 2 * rowid + 1, body FROM upload;
UPDATE upload SET content = 2 * rowid + 1;
ALTER TABLE plan_file DROP COLUMN body;
ALTER TABLE upload DROP COLUMN body;
CREATE INDEX plan_file_content ON plan_file (content);
CREATE INDEX upload_content ON upload (content);

CREATE TRIGGER plan_file_gone AFTER DELETE ON plan_file
WHEN NOT EXISTS (SELECT 1 FROM plan_file WHERE content = OLD.content)
BEGIN
  DELETE FROM content WHERE id = OLD.content;
END;
CREATE TRIGGER upload_gone AFTER DELETE ON upload
WHEN NOT EXISTS (SELECT 1 FROM upload WHERE content = OLD.content)
BEGIN
  DELETE FROM content WHERE id = OLD.content;
END;
`,
  `
-- Of the copy that an order was given, the plan that it was placed with.
ALTER TABLE plan ADD COLUMN ordered_from INTEGER;
CREATE INDEX plan_ordered_from ON plan (ordered_from);
`,
];
