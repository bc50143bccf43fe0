import type { BudgetData } from '@edit/quotation/budget/BudgetData';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { expect, test } from 'vitest';

const server = EditorServer.forTests();

/** Opens the list of a stored plan. @returns what it shows when it is no longer busy */
async function openList(): Promise<BudgetData | null> {
  const { logics, views } = await server.start({ plan_id: '5001' });
  let shown: BudgetData | null = null;
  await new Promise<void>((resolve) => {
    const setBusy = (busy: boolean): void => void (busy || resolve());
    views.setPanel('budget', mockPanel<'budget'>({ setBusy, setData: (budget) => void (shown = budget) }));
    logics.budget.displayView(true);
  });
  return shown;
}

test('a stored plan gets its list once it is opened', async () => {
  const list = await openList();
  expect(list!.sectionsInView.length).toBeGreaterThan(10);
});

test('without what it needs there is no list', async () => {
  await server.spoil({ match: 'erp materiel/list', action: 'code500' });
  expect(await openList()).toBeNull();
  await server.spoil();
});
