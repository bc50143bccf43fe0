import { beforeEach, expect, test } from 'vitest';
import type { PartSectionFrameData } from '@edit/document/frames/PartSectionFrameData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartPropertyChangeCommand } from '@edit/edits/parts/PartPropertyChangeCommand';
import { PartVisibleChangeCommand } from '@edit/edits/parts/PartVisibleChangeCommand';
import { SectionBaselineChangeCommand } from '@edit/edits/parts/SectionBaselineChangeCommand';
import { ProjectCountChangeCommand } from '@edit/workflow/ProjectCountChangeCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
});

const settle = (): void => {
  session.logics.project.invalidateSave(false);
  plan.needValidate = false;
  plan.needCalculate = false;
};
const marks = (): boolean[] => [plan.needSave, plan.needValidate, plan.needCalculate];

test.each([
  ['a wall thickness', 'holeThickness', 240, true, true],
  ['the same as before', 'count', 1, false, false],
  ['a memo', 'memo', '靠窗', true, false],
] as const)('marks after %s, its undo and its redo', (_what, key, value, needSave, needValidate) => {
  const { presenter } = session;
  const change = new PartPropertyChangeCommand(plan, key, value);
  for (const step of [() => run(change), () => presenter.undo(), () => presenter.redo()]) {
    settle();
    step();
    expect(marks()).toEqual([needSave, needValidate, needValidate]);
  }
  expect(plan[key]).toBe(value);
});

test('undo gives back what was there when the command was made', () => {
  const frame = addFirstFrame();
  const [bar] = PartUtil.retrieveFrameInFrame(frame) as PartSectionFrameData[];
  const change = new SectionBaselineChangeCommand(bar!, 0.5);
  bar!.baseline = 0.25;
  run(change);
  expect([bar!.baseline, bar!.baselabel]).toEqual([0.5, 'XQS']);
  session.presenter.undo();
  expect(bar!.baseline).toBe(0);
});

test('a hidden part waits for the calculation and a save, but for no validation', () => {
  const frame = addFirstFrame();
  settle();
  run(new PartVisibleChangeCommand(frame, false));
  expect([frame.children[0]!.visible, ...marks()]).toEqual([false, true, false, true]);
  session.presenter.undo();
  expect(frame.children[0]!.visible).toBe(true);
});

test('the count of the plan and of its line in the order change together', () => {
  const { rec } = session.config.order;
  expectRoundTrip(new ProjectCountChangeCommand(3));
  session.logics.project.invalidateSave(false);
  expect([plan.count, rec.goods_num]).toEqual([3, 3]);
  session.presenter.undo();
  expect([plan.count, rec.goods_num, plan.needSave]).toEqual([1, 1, true]);
});
