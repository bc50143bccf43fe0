import { beforeEach, test } from 'vitest';
import { RailListCreateDataCommand } from '@edit/server/schemes/RailListCreateDataCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { loadSashBars } from '@tests/fixtures/sashBars';
import { openSession } from '@tests/fixtures/session';
import { walk } from '@tests/fixtures/walk';

beforeEach(() => {
  openSession();
  loadSashBars(loadDemoCatalog());
  run(new RailListCreateDataCommand());
});

// A longer and another way on request: WALK=17 npx vitest run tests/edit/edits/walk
const seed = Number(process.env.WALK);
const edits = Number(process.env.WALK_EDITS) || (seed ? 5000 : 2000);

test(`after ${edits} random edits everything can be undone`, () => walk(seed || 1, edits), 600_000);
