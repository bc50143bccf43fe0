import { ProjectCheckSchemesOutdated } from '@edit/quotation/outdated/ProjectCheckSchemesOutdated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';
import { expect, test } from 'vitest';

test('what a changed catalog has altered is still shown when the edit is over', () => {
  const { views } = openSession();
  loadDemoCatalog();
  const frame = addFirstFrame();
  Object.assign(frame.template!, { editTime: 5 });
  frame.editTime = 1;
  const panel = { visible: false, currentState: '', setData: () => {} };
  views.setPanel('notice', panel as never);
  const command = run(new ProjectCheckSchemesOutdated(true));
  expect([command.outdatedFrames.length, panel.visible, panel.currentState]).toEqual([1, true, 'expand']);
});
