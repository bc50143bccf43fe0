/*
 * Checks when the calculation moves the mullions of a group so that the panes between them become
 * equal, and that such a move does not upset the history. The setup gives a plan with one frame;
 * the tests divide it, fill the openings, run `calculate` and compare the places of the mullions
 * or the sizes of the glass. `plan.optimized` tells whether the last calculation moved something,
 * so it has to be read before the next one.
 */
import { beforeEach, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { StickEquipartitionAddCommand } from '@edit/edits/mullions/StickEquipartitionAddCommand';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { calculate, glasses } from '@tests/edit/calculation/layout/calculated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, level, stickScheme } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';

let plan: ProjectData;
/** 2000 by 2000 mm, from 9000 to 11000 on both axes. */
let frame: PartFrameData;
beforeEach(() => {
  const { config } = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = config.project.data!;
  frame = addFirstFrame();
});

/**
 * Goes through a copy of the openings, as adding leaves may change the list. Names are used in
 * turn: with two names the third opening gets the first one again.
 */
const fill = (...names: string[]): void => {
  [...frame.area!.children!].forEach((opening, i) => addLeaf(opening, names[i % names.length]!));
};
/**
 * Places count from the corner of the frame at 9000.
 */
const places = (axis: 'x' | 'y'): number[] => plan.partsOf(PartCode.STICK).map(({ edge }) => edge!.p1![axis] - 9000);
const sizes = (): number[][] => glasses(plan).map(([width, height]) => [width!, height!]);

test.each([
  ['upright', 'line_v', 'x', 0],
  ['level', 'line_h', 'y', 1],
] as const)('%s mullions of a group make the glass between them equal', (_way, shape, axis, size) => {
  run(new StickEquipartitionAddCommand(stickScheme(shape), frame.area!, 2));
  fill('固定亮');
  calculate(plan);
  expect(plan.optimized).toBe(true);
  // From 47 inside the frame to 23 before a mullion, and from 23 to 23: 3 times as much, and 140 in between.
  const glass = (2000 - 2 * 47 - 4 * 23) / 3;
  // The glass is (2000 - 94 - 92) / 3 = 604.67 mm. The first mullion thus stands at 47 + 604.67 +
  // 23 = 674.67, rounded 675, and the second as far from the other side, at 1325.
  for (const sides of sizes()) expect(sides[size]).toBeCloseTo(glass, 1);
  expect(places(axis).map(Math.round)).toEqual([675, 1325]);

  // The panes are equal by now, so a second run finds nothing to move and the flag falls back.
  calculate(plan);
  expect([plan.optimized, plan.coords]).toEqual([false, 'flash']);
});

// Each case breaks one condition for making the group equal: leaves of one kind, openings without
// further mullions, and glass in all of them.
test.each([
  ['filled with leaves of different kinds', () => fill('固定亮', '右内开')],
  [
    'crossed by another mullion',
    () => {
      const [opening] = frame.area!.children!;
      addMullion(opening!, level(opening!, 700));
      fill('固定亮');
    },
  ],
  [
    'partly without their glass',
    () => {
      fill('固定亮');
      plan.partsOf(PartCode.GLASS)[0]!.visible = false;
    },
  ],
])('a group stays as it was drawn when its openings are %s', (_why, prepare) => {
  run(new StickEquipartitionAddCommand(stickScheme('line_v'), frame.area!, 2));
  prepare();
  // Read after the preparation, because the case with the crossing mullion adds one that `places`
  // lists too.
  const drawn = places('x');
  calculate(plan);
  expect([places('x'), plan.optimized]).toEqual([drawn, false]);
});

test.each([
  [true, 1],
  [false, 2],
])('sashes side by side: kept equal %s', (enabled, lengths) => {
  // Removes the frame of the setup, so that the sliding window is the only one and its leaf the
  // first in the plan.
  run(new FrameDelCommand(frame));
  designPlan({ product: '1201', frames: [{ width: 1800, height: 1400, opening: '三扇推拉' }] });
  const [leaf] = plan.partsOf(PartCode.LEAF);
  leaf!.optimizeEnabled = enabled;
  calculate(plan);
  // The middle one overlaps both others.
  const tops = plan.partsOf(PartCode.SECTION_FAN).filter(({ index }) => index === 1);
  // Lengths are compared in tenths of a millimetre. The set counts the different ones: a single
  // length when the sashes are kept equal, otherwise two.
  expect([tops.length, new Set(tops.map(({ layout }) => Math.round(layout.length * 10))).size]).toEqual([3, lengths]);
  expect(plan.optimized).toBe(enabled);
});

test('a check in the midst of the history bends no step', () => {
  const { instance: presenter } = DWPresenter;
  // A snapshot of each vertex with its id and position, so a moved point shows as well as an added
  // one.
  const drawn = (): string[] => plan.vertexes.toArray().map(({ id, x, y }) => [id, x, y].join(' '));
  const empty = drawn();
  run(new StickEquipartitionAddCommand(stickScheme('line_v'), frame.area!, 2));
  fill('固定亮');
  const even = drawn();
  const [opening] = frame.area!.children!;
  addMullion(opening!, level(opening!, 700));
  const railed = drawn();

  // With the crossing mullion gone the group may be made equal again, so the calculation moves its
  // mullions while a step still waits to be redone.
  presenter.undo();
  calculate(plan);
  const checked = drawn();
  expect(checked).not.toEqual(even);
  // The redo must restore the places that belong to its step, and the undo after it those from
  // before the check.
  presenter.redo(); // drawn before the mullions were moved
  expect(drawn()).toEqual(railed);
  presenter.undo();
  expect(drawn()).toEqual(even);

  calculate(plan);
  addMullion(frame.area!.children![0]!, level(opening!, 500)); // drawn after it
  const second = drawn();
  // Steps back until only the vertices of the start are left, then forward to the end. The last
  // mullion was drawn on moved ones, so the way forward has to bring back those moves too.
  while (drawn().length > empty.length) presenter.undo();
  expect(drawn()).toEqual(empty);
  while (presenter.redoable) presenter.redo();
  expect(drawn()).toEqual(second);
  presenter.undo();
  expect([drawn(), plan.needValidate]).toEqual([checked, true]);
});
