/*
 * Runs commands that change a picture or the label of an arc and checks the flags they raise on
 * the plan. Both flags are cleared just before, so what is read afterwards comes from the command.
 * All of them set needSave, but the picture alone sets needValidate too.
 */
import { expect, test } from 'vitest';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { ArcInfoData } from '@edit/document/texts/ArcInfoData';
import { ImageChangeCommand } from '@edit/edits/pictures/ImageChangeCommand';
import { ArcInfoVisibleChangeCommand } from '@edit/edits/texts/ArcInfoVisibleChangeCommand';
import { ArcRulerMoveCommand } from '@edit/edits/texts/ArcRulerMoveCommand';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { run } from '@tests/fixtures/edits';
import { openSession } from '@tests/fixtures/session';

const place = { x: 0, y: 0, scale: 1, rotation: 0 };
const view = { rotation: 0, position: { set: () => {} }, scale: { set: () => {} } };
const arc = (): EdgeArcData => ({ arcInfoData: new ArcInfoData() }) as unknown as EdgeArcData;

test.each<[string, () => DWCommand, boolean]>([
  ['a picture', () => new ImageChangeCommand(view, { old: place, cur: { ...place, x: 50 } }), true],
  ['the label of an arc', () => new ArcRulerMoveCommand(arc(), 5, 5), false],
  ['a hidden label', () => new ArcInfoVisibleChangeCommand(arc(), false), false],
])('%s that was changed on the drawing is saved with the plan', (_what, create, unchecked) => {
  const { config } = openSession();
  const plan = config.project.data!;
  plan.needSave = false;
  plan.needValidate = false;
  // The table's rows are built when the tests are collected, before any session is open, so a row
  // holds a function and the command is created here.
  run(create());
  expect([plan.needSave, plan.needValidate]).toEqual([true, unchecked]);
});
