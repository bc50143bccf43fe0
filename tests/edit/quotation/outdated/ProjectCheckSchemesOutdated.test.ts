import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { ProjectCheckSchemesOutdated } from '@edit/quotation/outdated/ProjectCheckSchemesOutdated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { cornerScheme } from '@tests/fixtures/fillings';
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

test('a post whose design has another number stays as it is, with that number', () => {
  openSession();
  loadDemoCatalog();
  const post = run(new CornerAddCommand(cornerScheme('90°转角'), addFirstFrame(), DockUtil.RIGHT)).corner!;
  const { number, template } = post;
  Object.assign(post, { number: '999', angle: 135 });
  expect(post.template).toBeNull();
  run(new ProjectCheckSchemesOutdated(true));
  expect([post.number, post.template, post.angle]).toEqual([number, template, 135]);
  expect(new ProjectCheckSchemesOutdated(true).available).toBe(false);
});
