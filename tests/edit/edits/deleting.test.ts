/*
 * Takes mullions, bars, frames and whole drawings out of a plan and checks what goes with them,
 * how the openings close up and what the neighbours take over. openings and labels read the plan
 * directly, while bars and glasses read a cut list, so calculate has to run after an edit before
 * they are compared. expectRoundTrip leaves the deletion done for the assertions that follow. Each
 * test gets a new session with an empty plan.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { PartDragCommand } from '@edit/edits/mullions/PartDragCommand';
import { StickDelCommand } from '@edit/edits/mullions/StickDelCommand';
import { StickEquipartitionAddCommand } from '@edit/edits/mullions/StickEquipartitionAddCommand';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { PartRemoveCommand } from '@edit/edits/parts/PartRemoveCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { bars, calculate, glasses, WINDOW } from '@tests/edit/calculation/layout/calculated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { expectRoundTrip, planValues, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, cornerScheme, level, stickScheme, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame, frameScheme } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';
import { expectSameReopened } from '@tests/fixtures/walk/expectSameReopened';
import { MODELS } from '../../../backend/demo/definitions/plans';

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
});

/** Left, top, width and height of the openings, from the frame's upper left corner. */
const openings = ({ area }: PartFrameData): number[][] =>
  (area!.children ?? [area!]).map(({ bounds: { left, top, width, height } }) => [
    left - 9000,
    top - 9000,
    width,
    height,
  ]);
const labels = (...codes: ('stick' | 'leaf' | 'frame')[]): string[] => plan.partsOf(...codes).map(({ bale }) => bale);

describe('a mullion', () => {
  test('goes, and its two openings become one', () => {
    const frame = addFirstFrame();
    const first = addMullion(frame.area!, upright(frame.area!, 600));
    const second = addMullion(frame.area!.children![1]!, upright(frame.area!, 1400));
    // The mullions stand at 600 and 1400. Without the first, the openings of 600 and 800 join into
    // one of 1400, and the last 600 mm stay as they are.
    expectRoundTrip(new StickDelCommand(first));
    expect(openings(frame)).toEqual([
      [0, 0, 1400, 2000],
      [1400, 0, 600, 2000],
    ]);
    // Edges run left, top, right, bottom. The joined opening must be bounded by pieces of the
    // frame's own sides and of the second mullion; a parent that still pointed to the deleted one
    // would leave it tied to an edge that is gone.
    const [, top, , bottom] = frame.area!.edges;
    expect(frame.area!.children![0]!.edges.map(({ parent }) => parent)).toEqual([
      frame.area!.edges[0],
      top,
      second.edge,
      bottom,
    ]);
    expectRoundTrip(new StickDelCommand(second));
    expect([frame.area!.numChildren, plan.vertexes.length, plan.edges.length]).toEqual([0, 4, 4]);
  });

  test('takes along what ends on it and the leaves beside all of them', () => {
    const frame = addFirstFrame();
    const stick = addMullion(frame.area!, upright(frame.area!, 600));
    const [left, right] = frame.area!.children!;
    addMullion(left!, level(left!, 500));
    addMullion(right!, level(right!, 700));
    addLeaf(frame.area!.children!.at(-1)!, '右内开');
    // The level bars end on the mullion from both sides, and the leaf fills an opening next to it.
    // None of them has anything to hold on to afterwards, so one empty frame remains.
    expectRoundTrip(new StickDelCommand(stick));
    expect([labels('stick', 'leaf'), openings(frame)]).toEqual([[], [[0, 0, 2000, 2000]]]);
  });

  test('dissolves its group, and closes the cuts at its ends', () => {
    const frame = addFirstFrame();
    run(new StickEquipartitionAddCommand(stickScheme('line_v'), frame.area!, 4));
    const [one, two] = plan.partsOf(PartCode.STICK);
    expect(new Set(plan.partsOf(PartCode.STICK).map((stick) => stick.equipartitionGroup)).size).toBe(1);
    const [bar] = childrenOf(two, PartCode.SECTION_STICK);
    run(new StickJointChangeCommand(bar!.lapA!, '90D'));
    run(new StickJointChangeCommand(bar!.lapB!, '45L'));
    // Each of the two joints splits one side of the frame, which makes 4 + 2 = 6 edges. Deleting
    // the mullion has to merge the pieces again, or the opening would keep corners that nothing
    // explains.
    expect(frame.area!.edges).toHaveLength(6);
    expectRoundTrip(new StickDelCommand(two!));
    expect([frame.area!.edges.length, one!.equipartitionGroup]).toEqual([4, '']);
  });
});

test('without the bar above it a mullion reaches up to where that stood', () => {
  const frame = addFirstFrame();
  addMullion(frame.area!, upright(frame.area!, 600));
  calculate(plan);
  expect(bars(plan)).toContain('102 T_0 1916 90 90'); // 2000 less 42 at each end
  // Index 1 is the bar at the top. Its 42 mm are no longer taken off, so the mullion grows from
  // 2000 - 2 x 42 = 1916 to 2000 - 42 = 1958.
  expectRoundTrip(new PartRemoveCommand(childrenOf(frame, PartCode.SECTION_FRAME)[1]!));
  calculate(plan);
  expect(bars(plan)).toContain('102 T_0 1958 90 90');
  expectSameReopened(plan);
});

describe('a frame', () => {
  test('goes with all that is in it; the last one leaves an empty plan', () => {
    const empty = planValues();
    const frame = addFirstFrame();
    addMullion(frame.area!, upright(frame.area!, 600));
    const [, right] = frame.area!.children!;
    addMullion(right!, level(right!, 700));
    // The list is copied first, so the loop walks the openings as they were, whatever adding a
    // leaf does to the area.
    for (const opening of Array.from(frame.area!.children!)) addLeaf(opening, '右内开');
    plan.sillWidth = 1800;
    plan.sillHeight = 900;
    expectRoundTrip(new FrameDelCommand(frame));
    expect(plan.empty).toBe(true);
    expect([plan.vertexes.length, plan.edges.length, plan.areas.length, plan.sillWidth]).toEqual([0, 0, 0, 0]);
    expect(planValues().parts).toEqual(empty.parts);
  });

  test('hands its part in the plan on to the next one', () => {
    const first = addFirstFrame();
    const second = addBeside(first, DockUtil.RIGHT);
    expect([second.main, second.position]).toEqual([false, '2']);
    // The frame beside becomes the main one: its position turns from 2 into -1 and its link to the
    // left is cleared, while it stays where it was drawn.
    expectRoundTrip(new FrameDelCommand(first));
    expect([second.main, second.position, second.rigupLeft]).toEqual([true, '-1', null]);
    expect(second.bounds!.left).toBe(11000); // nothing else moves
  });

  test('lets go of a corner post, which stays with the other frame', () => {
    const frame = addFirstFrame();
    const { corner } = run(new CornerAddCommand(cornerScheme('90°转角'), frame, DockUtil.RIGHT));
    const other = run(new FrameAddCommand(frameScheme(), frame, DockUtil.RIGHT)).frame!;
    expectRoundTrip(new FrameDelCommand(frame));
    expect([corner!.rigupLeft, corner!.rigupRight, corner!.belong, other.main]).toEqual([null, other, other, true]);
  });

  test.each([
    ['between two others', [DockUtil.LEFT, DockUtil.RIGHT], '框所直接连接构件多于1个，删除失败！'],
    ['whose post stands at no other', [], '请先删除关联的转角料！'],
  ])('%s stays', (_which, sides, prompt) => {
    const frame = addFirstFrame();
    for (const side of sides) addBeside(frame, side);
    if (!sides.length) run(new CornerAddCommand(cornerScheme('90°转角'), frame, DockUtil.RIGHT));
    // The deletion goes through the frame logic and not through a command, because that is where
    // it is refused with a prompt. The plan must still hold the frame afterwards.
    session.logics.frame.delFrame(frame);
    expect([plan.frames.includes(frame), session.prompts]).toEqual([true, [prompt]]);
  });
});

test('the worked example is taken apart and put together in other ways', () => {
  /** Bars of the window with some of them replaced, as a cut list has them. */
  const expectBars = (changes: Readonly<Record<string, readonly string[]>> = {}): void => {
    // A bar that is missing from changes is expected as in WINDOW; a listed one is replaced by its
    // array, which may hold two bars where one was cut. Both sides are sorted, so the order of the
    // cut list does not count.
    calculate(plan);
    expect(bars(plan).sort()).toEqual(WINDOW.bars.flatMap((bar) => changes[bar] ?? [bar]).sort());
  };
  designPlan(MODELS[0]!.design); // 1500 by 1200 with a mullion at 600
  const [frame] = plan.frames;
  const [first] = plan.partsOf(PartCode.STICK);
  expectBars();

  run(new StickDelCommand(first!));
  // Without the mullion the first five bars of the example are what is left, and no opening has
  // glass.
  calculate(plan);
  expect([bars(plan).sort(), glasses(plan)]).toEqual([WINDOW.bars.slice(0, 5).sort(), []]);

  const { left, right } = frame!.area!.bounds;
  const stick = addMullion(frame!.area!, upright(frame!.area!, 600));
  addLeaf(frame!.area!.children![0]!, '固定亮');
  addLeaf(frame!.area!.children![1]!, '右内开');
  expectBars();
  expect(glasses(plan)).toEqual(WINDOW.glasses);

  const [bar] = childrenOf(stick, PartCode.SECTION_STICK);
  // The mullion moves 100 to the right, so bars across the left opening grow by 100, as 504 to
  // 604, and those across the right one shrink by 100, as 856 to 756 and 732 to 632.
  run(new PartDragCommand(bar!, 'x', left + 600, left + 700));
  const moved = {
    '121 S_1 504 90 90': ['121 S_1 604 90 90'],
    '121 S_3 504 90 90': ['121 S_3 604 90 90'],
    '111 S_1 856 45/ 45\\': ['111 S_1 756 45/ 45\\'],
    '111 S_3 856 45/ 45\\': ['111 S_3 756 45/ 45\\'],
    '121 S_1 732 90 90': ['121 S_1 632 90 90'],
    '121 S_3 732 90 90': ['121 S_3 632 90 90'],
  };
  expectBars(moved);

  run(new StickJointChangeCommand(bar!.lapA!, '45L'));
  // The mullion now runs through the frame's bar, so entries of 1500 give way to pairs. With the
  // mullion at 700 the pieces start from 1500 - 700 = 800 and from 700; for the 171 bar both lose
  // 18, which gives 782 and 682.
  const lapped = {
    ...moved,
    '102 T_0 1116 90 90': ['102 T_0 1158 45/ 90'], // down to the outer line: 1200 - 42
    '101 K_3 1500 45/ 45\\': ['101 K_3 836 45/ 45\\', '101 K_3 682 90 45\\'], // 800 + 36 and 700 - 18
    '171 K_3 1500 90 90': ['171 K_3 782 90 90', '171 K_3 682 90 90'],
  };
  expectBars(lapped);

  const second = addBeside(frame!, DockUtil.RIGHT);
  expect(second.bounds!.left).toBe(right);
  calculate(plan);
  expect(bars(plan)).toEqual(expect.arrayContaining(['101 K_0 1200 45/ 45\\', '101 K_1 1000 45/ 45\\']));
  // Adding a frame and deleting it again must leave no trace in the first one: the cut list is the
  // same as before, lapped joint and moved mullion included.
  run(new FrameDelCommand(second));
  expectBars(lapped);
});

test('clearing takes all out that was drawn, and undo brings the very same back', () => {
  designPlan(MODELS[0]!.design);
  const { logics, presenter } = session;
  const { orderOptions, rulerH } = plan;
  const [frame] = plan.frames;
  const { id: wallID } = run(new WallAddCommand(DockUtil.LEFT, frame)).wall!;
  logics.text.addTexts([{ text: '有柱子', x: 500, y: 400 }]);
  run(new FrameSillHeightChangeCommand(plan, 'sillHeight', 900));
  logics.project.invalidateSave(false);
  run(new CornerAddCommand(cornerScheme('90°转角'), frame!, DockUtil.RIGHT));
  const before = planValues();

  // Clearing resets the sizes of the opening to 2000 by 2000 and those of the sill to 0, but keeps
  // the ruler and the answers to the order's questions. On an empty plan it adds no step to the
  // history.
  logics.toolBar.clear();
  expect([plan.empty, plan.needSave, plan.frameWall.view]).toEqual([true, false, null]);
  expect([plan.holeWidth, plan.holeHeight, plan.sillWidth, plan.sillHeight]).toEqual([2000, 2000, 0, 0]);
  expect([plan.vertexes, plan.edges, plan.areas, plan.leafTexts].map(({ length }) => length)).toEqual([0, 0, 0, 0]);
  expect([plan.rulerH, plan.orderOptions]).toEqual([rulerH, orderOptions]);
  const steps = presenter.queue.undoHistoryLength;
  logics.toolBar.clear();
  expect(presenter.queue.undoHistoryLength).toBe(steps); // there is nothing left

  // Labels start over at K1 on the cleared plan. After both undos, of this frame and of the
  // clearing, the old K1 is back, so the next frame has to be K2 and not a second K1.
  expect(addFirstFrame().bale).toBe('K1');
  presenter.undo();
  presenter.undo();
  expect(planValues()).toEqual(before);
  // Equal values would not be enough: later undo steps hold on to the frame object itself, so the
  // same one has to return.
  expect([plan.needSave, plan.frames[0] === frame, plan.walls.contains(wallID)]).toEqual([true, true, true]);
  expect(addBeside(frame!, DockUtil.TOP).bale).toBe('K2');
});
