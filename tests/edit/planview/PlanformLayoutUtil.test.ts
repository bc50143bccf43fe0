/*
 * Lays out three frames joined by two posts and compares the corners and directions of the frames
 * with values worked out by hand. Each case designs a plan, sets the post angles and the main
 * frame, runs the layout for the modules and reads the result from the frames' `bound2d`. Negative
 * y is outdoors, and x counts from the left end of the main frame.
 */
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { PlanformLayoutUtil } from '@edit/planview/PlanformLayoutUtil';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { startEditor } from '@tests/fixtures/startEditor';
import { beforeEach, expect, test } from 'vitest';

beforeEach(() => {
  startEditor();
  DWPresenter.instance.execute(new ProjectCreateCommand({ number: 'CV1' }));
});

/** Frames of 1000, 600 and 800 mm with posts of these angles between them; where each module's corners lie. */
function layOut(first: number, second: number, main = 0) {
  const opening = '固定亮';
  const frames = [1000, 600, 800].map((width) => ({ width, height: 1500, opening }));
  designPlan({ product: '1101', post: '90°转角', frames });
  const plan = DWConfig.instance.project.data!;
  plan.corners.forEach((corner, i) => (corner.angle = [first, second][i]!));
  plan.frames.forEach(({ area }, i) => (area!.main = i === main));
  // Angles and the main frame have to be set by now, because the corners below are read from what
  // this computes.
  for (const module of plan.modules) PlanformLayoutUtil.calculateLayout(module);
  const { left } = plan.mainFrame!.bounds!;
  // Adding 0 turns a -0 from rounding into 0, which `toEqual` would otherwise tell apart.
  const at = ({ x, y }: { x: number; y: number }) => [Math.round(x - left) + 0, Math.round(y) + 0];
  return {
    frames: plan.frames.map(({ layout: { bound2d: box } }) => ({
      indoor: [at(box!.bl), at(box!.br)],
      outdoor: [at(box!.tl), at(box!.tr)],
    })),
    rotations: plan.frames.map(({ layout }) => layout.bound2d!.rotation),
  };
}

test('a bay of two right angles turns around the room', () => {
  // A post turns the next frame by 180° less its own angle, here by 90° each time.
  const { frames, rotations } = layOut(90, 90);
  expect(rotations).toEqual([0, 90, 180]);
  expect(frames).toEqual([
    { indoor: [[0, 0], [1000, 0]], outdoor: [[0, -200], [1000, -200]] }, // prettier-ignore
    { indoor: [[1000, 0], [1000, 600]], outdoor: [[1200, 0], [1200, 600]] }, // prettier-ignore
    { indoor: [[1000, 600], [200, 600]], outdoor: [[1000, 800], [200, 800]] }, // prettier-ignore
  ]);
});

// Straight posts take 100 each: 1000 + 100 + 600 + 100 = 1800. An outward turn pivots on the
// outdoor corner: with 200° that is (1700, -200), and the indoor corner lies at 1700 + 200 × sin
// 20° ≈ 1768 and -200 + 200 × cos 20° ≈ -12.
test.each<[string, [number, number], number[], number[][]]>([
  // Where the last frame begins: its indoor, then its outdoor face.
  ['straight posts', [180, 180], [0, 0, 0], [[1800, 0], [1800, -200]]], // prettier-ignore
  ['a turn outward after a straight post', [180, 200], [0, 0, -20], [[1768, -12], [1700, -200]]], // prettier-ignore
  ['an outer corner', [270, 180], [0, -90, -90], [[1200, -900], [1000, -900]]], // prettier-ignore
])('%s', (_case, angles, directions, [indoor, outdoor]) => {
  const { frames, rotations } = layOut(...angles);
  expect(rotations).toEqual(directions);
  expect([frames[2]!.indoor[0], frames[2]!.outdoor[0]]).toEqual([indoor, outdoor]);
});

test('a bay whose main frame is in the middle turns on both sides of it', () => {
  // The frame before the main one is laid out backwards: it ends at (0, 0) and begins 1000 into
  // the room.
  const { frames, rotations } = layOut(90, 90, 1);
  expect(rotations).toEqual([-90, 0, 90]);
  expect(frames).toEqual([
    { indoor: [[0, 1000], [0, 0]], outdoor: [[-200, 1000], [-200, 0]] }, // prettier-ignore
    { indoor: [[0, 0], [600, 0]], outdoor: [[0, -200], [600, -200]] }, // prettier-ignore
    { indoor: [[600, 0], [600, 800]], outdoor: [[800, 0], [800, 800]] }, // prettier-ignore
  ]);
});
