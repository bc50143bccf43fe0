/*
 * Tests of holes in glass panes: where they are drawn, where they are drilled, and how they follow
 * typed sizes, drags and changes of the frame. Each test starts from a design with two panes, a
 * fixed light and a sash. A hole has two sets of distances, those to the corner named by its
 * position and the workshop's offRealH and offRealV; shown() and drilled() turn them into the same
 * kind of point, measured from the frame's upper left corner, so that the two can be compared.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { GlassHoleUtil } from '@edit/calculation/follow/GlassHoleUtil';
import { GlassHoleType } from '@edit/codes/GlassHoleType';
import { PartCode } from '@edit/codes/PartCode';
import { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import { GlassHoleChangeCommand } from '@edit/edits/fills/GlassHoleChangeCommand';
import { GlassHoleDelCommand } from '@edit/edits/fills/GlassHoleDelCommand';
import { GlassHolePositionCommand } from '@edit/edits/fills/GlassHolePositionCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { PartDragCommand } from '@edit/edits/mullions/PartDragCommand';
import { assign } from '@edit/framework/records/assign';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { GlassHoleMoveCommand } from '@edit/spare/edits/GlassHoleMoveCommand';
import { calculate } from '@tests/edit/calculation/layout/calculated';
import { openDesign, partOf } from '@tests/edit/quotation/demoWindow';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addSashBar, loadSashBars, panesOf } from '@tests/fixtures/sashBars';
import type { Session } from '@tests/fixtures/session';
import { buildDemoStore } from '../../../backend/demo/DemoStore';

let session: Session & { plan: ProjectData };
let light: PartGlassData;
let sash: PartGlassData;
beforeEach(() => {
  session = openDesign();
  [light, sash] = session.plan.partsOf(PartCode.GLASS) as [PartGlassData, PartGlassData];
});

/**
 * Leaves the add command done and returns the hole it made. Without values the hole gets the
 * command's defaults.
 */
const drill = (glass: PartGlassData, values = {}): PartGlassHoleData =>
  run(new GlassHoleAddCommand(glass, values)).hole;

/** From the upper left corner of the frame to the centre, as the sketch shows it. */
function shown(hole: PartGlassHoleData): number[] {
  // The centre comes in the plan's coordinates, so the frame's own corner has to be taken off.
  const { left, top } = hole.part!.frame!.bounds!;
  const { x, y } = GlassHoleUtil.center(hole.part, hole);
  return [x - left, y - top];
}

/** The same as the glass workshop drills it. */
function drilled({ offRealH, offRealV, part, position }: PartGlassHoleData): number[] {
  const { layout, marginFrameL: left, marginFrameT: top } = part!;
  // The offsets count from the side that the position names, and anything without 左 or 上 counts
  // from the right or the bottom. With 玻璃右下, an offRealH of 100 in a pane 500 long gives 400 from
  // its left edge. The margins then lead from the pane to the frame.
  const x = position.includes('左') ? offRealH : layout.length - offRealH;
  const y = position.includes('上') ? offRealV : layout.height - offRealV;
  return [left + x, top + y];
}

describe('a hole is drilled where the sketch shows it', () => {
  const corners: string[] = Object.values(GlassHoleType);

  test.each(corners)('%s', (position) => {
    const { glassHole } = session.logics;
    for (const glass of [light, sash]) {
      const hole = drill(glass);
      // The frame's corners are far from some panes.
      const x = position.includes('框') ? ((glass === light) === position.includes('左') ? 200 : 1100) : 150;
      // For a corner of the frame, x is 200 if the pane lies on that corner's side and 1100 if it
      // lies on the other; for a corner of the pane it is 150. getPositionParam turns x and y into
      // the hole's own fields for that position.
      const values = { position, ...glassHole.getPositionParam({ position, x, y: 250 }) };
      // Makes sure first that the place is inside the pane, so that the comparison below is about
      // a hole that can exist.
      expect(glassHole.checkOutside(hole, values)).toBe(false);
      expectRoundTrip(new GlassHoleChangeCommand(hole, values));
      const [fromLeft, fromTop] = drilled(hole);
      expect(shown(hole)[0]).toBeCloseTo(fromLeft!, 2);
      expect(shown(hole)[1]).toBeCloseTo(fromTop!, 2);
    }
  });

  test.each(['左上', '框右'])('also from a corner that nobody knows: %s', (position) => {
    // Distances to all four sides are given, so whichever side an unknown position is taken to
    // mean, there is a number for it. Both ways of reading the hole must still agree on the place.
    const hole = drill(sash, { position, left: 150, right: 150, top: 250, bottom: 250 });
    drilled(hole).forEach((place, i) => expect(place).toBeCloseTo(shown(hole)[i]!, 2));
  });

  test('a new one lies a fifth into its pane, also in one far from the corner of the frame', () => {
    // The light takes 600 of the frame's width of 1500 and the sash 900, so a fifth is 120 and
    // 180; 240 is a fifth of 1200. The sash's hole is still measured from the frame's left corner,
    // hence the 600 added to it.
    for (const [glass, at] of [
      [light, [120, 240]],
      [sash, [600 + 180, 240]],
    ] as const) {
      const { hole } = expectRoundTrip(new GlassHoleAddCommand(glass, { type: 0 }));
      expect([hole.type, hole.r, hole.position, shown(hole)]).toEqual([0, 50, '框左上', at]);
    }
  });

  test('the workshop’s distances are kept in a plan that is opened and saved again', () => {
    // Nothing is calculated between writing, reading and writing again, so the distances have to
    // come from the stored holeInfo itself.
    drill(sash);
    const stored = sash.toJSONObject().holeInfo;
    expect(new PartGlassData({ ...sash.toJSONObject() }).toJSONObject().holeInfo).toBe(stored);
  });
});

test('a pane of a divided sash is measured from itself, also before it is calculated', () => {
  loadSashBars(buildDemoStore());
  addSashBar(panesOf(sash.fan!)[0]!, 'line_h', 500);
  // The first two panes in the plan's list are skipped; the two made by the bar follow them.
  const [, , upper, lower] = session.plan.partsOf(PartCode.GLASS) as PartGlassData[];
  // The entry for drilling has one child for each pane of the divided sash, in the order upper,
  // lower. Clicking one must select exactly that pane.
  const menu = session.logics.shortcut.getMenu(sash.leaf!, sash.fan)!;
  const [first, second] = menu.menu.find(({ name }) => name === '玻璃打孔')!.sub!.children;
  for (const [entry, pane] of [
    [first, upper],
    [second, lower],
  ] as const) {
    menu.onClick('玻璃打孔', entry!);
    expect(session.logics.glassHole.data).toBe(pane);
    const hole = drill(pane!, { position: '玻璃右下', right: 100, bottom: 150 });
    // Taken before the calculation, to compare with the place after it. The two may differ by less
    // than 50 mm, but once calculated, the shown and the drilled place are equal without any
    // rounding.
    const before = shown(hole);
    calculate(session.plan);
    expect(shown(hole)).toEqual(drilled(hole));
    // Until then what is seen of it counts, without the edge in its bars.
    shown(hole).forEach((place, i) => expect(Math.abs(place - before[i]!)).toBeLessThan(50));
  }
});

describe('a hole stays in its pane', () => {
  test.each([
    ['the middle of the pane', '框左上', 300, 600, false],
    ['its rim', '玻璃左上', 0, 300, false],
    ['beside it', '玻璃左上', -1, 300, true],
    ['in the pane beyond the mullion', '框左上', 900, 600, true],
    ['outside of the frame', '框右下', -10, 600, true],
    ['no number', '框左上', NaN, 600, true],
    ['no number, but a text', '框左上', 'abc' as unknown as number, 600, true],
  ])('typed: %s', (_case, position, x, y, outside) => {
    // The values are only checked, not applied. The rim itself still counts as inside: 0 from the
    // pane's corner is accepted and -1 refused. Anything that isn't a number has to be reported as
    // outside, or it would end up in the hole's distances.
    const { glassHole } = session.logics;
    const values = { position, ...glassHole.getPositionParam({ position, x, y }) };
    expect(glassHole.checkOutside(drill(light), values)).toBe(outside);
  });

  test('a new one in a round pane, whose corner has no glass', () => {
    const { plan } = openDesign({
      product: '1101',
      frames: [{ scheme: '半圆框', width: 1600, height: 800, opening: '异形固定亮' }],
    });
    const [glass] = plan.partsOf(PartCode.GLASS);
    const { hole } = expectRoundTrip(new GlassHoleAddCommand(glass!, { type: 0 }));
    const { x, y } = GlassHoleUtil.center(glass!, hole);
    // The hole has a radius of 50, so these are the two upper corners of the square around it.
    // Both must be on glass, while the point another 5 mm up and to the left must not be: the hole
    // was moved in just far enough.
    for (const dx of [-50, 50]) expect(GlassHoleUtil.holds(glass!, { x: x + dx, y: y - 50 })).toBe(true);
    // No further in than it has to be, and at a distance that can be read.
    expect(GlassHoleUtil.holds(glass!, { x: x - 55, y: y - 55 })).toBe(false);
    expect(shown(hole).every(Number.isInteger)).toBe(true);
  });

  test('a frame that grows takes it along', () => {
    const hole = drill(light, { left: 300, top: 400 });
    // The width goes from 1500 to 1800, a factor of 1.2, so 300 becomes 360. The height stays, and
    // with it the 400.
    expectRoundTrip(new VertexChangeCommand(light.frame!, 'x', 1800));
    expect([hole.left, hole.top]).toEqual([360, 400]);
  });

  test('a mullion that moves over it pushes it aside', () => {
    const hole = drill(light, { left: 500, top: 400 });
    const mullion = partOf<PartSectionData & { edge: EdgeData }>(PartCode.SECTION_STICK);
    const { x } = mullion.edge.p1!;
    // The mullion goes from 600 to 400, past the hole's centre at 500. With a frame width of 1500
    // the expected left is 327, where the rim at 377 just touches the end of the pane.
    expectRoundTrip(new PartDragCommand(mullion, 'x', x, x - 200));
    // 400 less the 23 mm up to the pane and its own radius
    expect([hole.left, hole.top]).toEqual([light.frame!.bounds!.width - 1500 + 400 - 23 - 50, 400]);
  });
});

test('a deleted hole comes back to its place among the others', () => {
  // The middle one is of another type, and it is the one deleted: undo has to put it back at index
  // 1, not at the end.
  const [first, second, third] = [drill(light), drill(light, { type: 1 }), drill(light)];
  expectRoundTrip(new GlassHoleDelCommand(second));
  expect(light.holeInfo).toEqual([first, third]);
  DWPresenter.instance.undo();
  expect(light.holeInfo).toEqual([first, second, third]);
  // With true as second argument the command removes the other holes of the pane too, not just the
  // one it is given.
  expectRoundTrip(new GlassHoleDelCommand(first, true));
  expect(light.holeInfo).toEqual([]);
});

test('sizes typed at a hole have limits, and distances reach up to its rim', () => {
  const round = drill(light);
  const square = drill(light, { type: 1 });
  // The typed distance runs to the rim and the stored one to the centre: 200 typed plus 50 makes
  // 250. Values above a limit are cut down to it, 300 to a radius of 200 and 500 to a width of
  // 400, and 80 passes unchanged. The distance of the round hole must be typed before its radius,
  // since the 50 added is that radius.
  for (const [hole, direction, value, key, result] of [
    [round, 'hole_left', 200, 'left', 250],
    [round, 'hole_radiu', 300, 'r', 200],
    [square, 'hole_top', 200, 'top', 250],
    [square, 'hole_width', 500, 'width', 400],
    [square, 'hole_height', 80, 'height', 80],
  ] as const) {
    expectRoundTrip(new GlassHolePositionCommand(hole, direction, value));
    expect(hole[key], direction).toBe(result);
  }
  const { left, top } = round;
  // The hole has already moved when the command is made, so the command can't read the old place
  // from it and is given both places. Undo must return to the first pair.
  assign(round, { left: 300, top: 300 }); // as a drag leaves it
  run(new GlassHoleMoveCommand(round, left, top, 300, 300));
  DWPresenter.instance.undo();
  expect([round.left, round.top]).toEqual([left, top]);
});
