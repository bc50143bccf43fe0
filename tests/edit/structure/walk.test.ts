import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { openSession } from '@tests/fixtures/session';
import { walk } from '@tests/fixtures/walk';
import { beforeEach, test } from 'vitest';

beforeEach(() => {
  openSession();
  loadDemoCatalog();
});

// A new walk each time; the message of a failing one names its seed.
test('after 5,000 random edits everything can be undone', () => walk(Date.now() % 1_000_000), 120_000);
