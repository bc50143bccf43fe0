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

// Another way on request: WALK=17 npx vitest run tests/edit/structure/walk
test('after 5,000 random edits everything can be undone', () => walk(Number(process.env.WALK ?? 1)), 120_000);
