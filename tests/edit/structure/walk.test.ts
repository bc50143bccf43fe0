import { RailListCreateDataCommand } from '@edit/server/loaders/RailListCreateDataCommand';
import { run } from '@tests/fixtures/edits';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { loadSashBars } from '@tests/fixtures/sashBars';
import { openSession } from '@tests/fixtures/session';
import { walk } from '@tests/fixtures/walk';
import { beforeEach, test } from 'vitest';

beforeEach(() => {
  openSession();
  loadSashBars(loadDemoCatalog());
  run(new RailListCreateDataCommand());
});

// A longer and another way on request: WALK=17 npx vitest run tests/edit/structure/walk
const seed = Number(process.env.WALK);
const edits = Number(process.env.WALK_EDITS) || (seed ? 5000 : 2000);

test(`after ${edits} random edits everything can be undone`, () => walk(seed || 1, edits), 600_000);
