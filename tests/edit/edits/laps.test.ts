/*
 * Tests of the joints where a mullion meets the frame. A joint type other than "90A" cuts the
 * frame's side in two at the mullion, adding a vertex and an edge; "90A" makes it whole again. The
 * tests compare lengths and cuts of the calculated bars, and the corners of the outline, after
 * cutting, closing, dragging, switching the product and refreshing the design. Bars have current
 * lengths only after calculate(plan), so it has to run between a change and a look at them.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { LapData } from '@edit/document/parts/LapData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameApplySchemeCommand } from '@edit/edits/frames/FrameApplySchemeCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { FrameSwitchProductCommand } from '@edit/edits/frames/FrameSwitchProductCommand';
import { VertexDragCommand } from '@edit/edits/frames/VertexDragCommand';
import { BreakedEdgeDragCommand } from '@edit/edits/mullions/BreakedEdgeDragCommand';
import { LapSlideUtil } from '@edit/edits/mullions/LapSlideUtil';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { bars, calculate } from '@tests/edit/calculation/layout/calculated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, planValues, run } from '@tests/fixtures/edits';
import { addMullion, level, upright } from '@tests/fixtures/fillings';
import { addFirstFrame, frameScheme, outline, rectangle } from '@tests/fixtures/frames';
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
 * The stick is the mullion as a whole; its laps, edge and layout belong to its first section bar,
 * which the tests work with.
 */
const barOf = (stick: PartStickData) => childrenOf(stick, PartCode.SECTION_STICK)[0]!;
const change = (lap: LapData, type: string): StickJointChangeCommand =>
  expectRoundTrip(new StickJointChangeCommand(lap, type));

/** Length and cut at the mullion of the frame's bar on a piece. */
function cutOf(edge: EdgeData | null, key: 'lapA' | 'lapB'): [number, string] {
  // Looks the bar up by its edge, since cutting and closing a side changes which bar lies where.
  const bar = PartUtil.retrieveSectionMainByEdge(edge)!;
  return [bar.layout.length, LapUtil.calculateCutAngle(bar[key], key === 'lapA' ? -90 : 90)];
}

/**
 * The mullion is 72 wide, and other bars reach 18 past its middle into its rebate. A bar that runs through or is mitred
 * goes on to its far side, 36 past the middle; one against it ends 36 before.
 */
describe.each([
  ['90D', -18, '90', -18, '90', 1958],
  ['45L', 36, '45\\', -18, '90', 1958],
  ['45R', -18, '90', 36, '45/', 1958],
  ['90L', 36, '90', -36, '90', 1916],
  ['90R', -36, '90', 36, '90', 1916],
])('a mullion that cuts through the frame as "%s"', (type, left, leftCut, right, rightCut, length) => {
  // Along the frame, which runs clockwise, the left piece comes first.
  test.each([
    ['at the bottom', 'lapA', upright, 1400, 600],
    ['at the top', 'lapB', upright, 600, 1400],
    ['on the left', 'lapA', level, 1400, 600],
    ['on the right', 'lapB', level, 600, 1400],
  ] as const)('%s, and back', (_where, key, points, before, after) => {
    const bar = barOf(addMullion(frame.area!, points(frame.area!, 600)));
    calculate(plan);
    // Sorted, because only the set of bars counts and their order in the plan may differ after
    // cutting and closing.
    const whole = bars(plan).sort();

    change(bar[key]!, type);
    // lapA belongs to the mullion's first point, lapB to its second. That point is now also the
    // vertex where the two pieces of the frame meet.
    const end = key === 'lapA' ? bar.edge!.p1! : bar.edge!.p2!;
    calculate(plan);
    // The cut adds a fifth edge. The indexes must run from 0 without a gap, and the edge with
    // index i must start at vertex i.
    expect(frame.area!.edges.map(({ index, p1 }) => [index, frame.area!.vertexes.indexOf(p1!)])).toEqual(
      [0, 1, 2, 3, 4].map((index) => [index, index]),
    );
    // The left piece ends at the mullion with its lapB, the right one begins there with its lapA.
    // For "45L" at the bottom that gives 1400 + 36 = 1436 with a mitre and 600 - 18 = 582 cut
    // square.
    expect(cutOf(end.leftEdge, 'lapB')).toEqual([before + left, leftCut]);
    expect(cutOf(end.rightEdge, 'lapA')).toEqual([after + right, rightCut]);
    // The frame takes 42 off the mullion at an end that stops against it. Where the mullion runs
    // through, only the other end is short: 2000 - 42 = 1958. With "90L" and "90R" one piece of
    // the frame runs past it, so both ends are: 1916.
    expect(bar.layout.length).toBe(length);

    change(bar[key]!, '90A');
    calculate(plan);
    expect(bars(plan).sort()).toEqual(whole);
  });
});

test('every type can follow every other one', () => {
  const bar = barOf(addMullion(frame.area!, upright(frame.area!, 600)));
  const types = ['90D', '45L', '45R', '90L', '90R', '90A'];
  const results = new Map<string, string[]>();
  // Goes through the 36 ordered pairs one after the other, so each type is set directly after
  // every other one. The step is skipped where the joint has that type already.
  for (const type of types.flatMap((one) => types.flatMap((other) => [one, other]))) {
    if (bar.lapA!.type === type) continue;
    change(bar.lapA!, type);
    calculate(plan);
    const mains = bars(plan)
      .filter((line) => line.startsWith('10'))
      .sort();
    // The first result of a type is only stored, as it is compared with itself. Later ones must
    // equal it, whichever type came before.
    expect(mains, type).toEqual(results.get(type) ?? mains);
    results.set(type, mains);
  }
});

test('what ends on a bar goes on to its pieces, and stays when one of two cuts is closed', () => {
  const [one, other, third] = [600, 1000, 1400].map((x) => {
    // Each further mullion goes into the last opening, right of those before it.
    const opening = frame.area!.children?.at(-1) ?? frame.area!;
    return barOf(addMullion(opening, upright(frame.area!, x)));
  }) as [ReturnType<typeof barOf>, ReturnType<typeof barOf>, ReturnType<typeof barOf>];
  run(new StickJointChangeCommand(one.lapA!, '45L'));
  change(third.lapA!, '45R');
  // Four sides and two cuts, at 600 and at 1400. The lower side runs from right to left, so the
  // piece before the cut at 600 is the middle one, on which the mullion at 1000 ends.
  expect(frame.area!.edges).toHaveLength(6);
  const between = one.edge!.p1!.leftEdge;
  expect([other.edge!.p1!.lapEdge, other.lapA!.part]).toEqual([between, PartUtil.retrieveSectionMainByEdge(between)]);
  calculate(plan);
  const cut = cutOf(third.edge!.p1!.leftEdge, 'lapB');

  // Closing the cut at 600 joins the middle piece with the one at the left. The mullion at 1000
  // has to be attached to the joined bar, and the other cut must keep its length and angle.
  change(one.lapA!, '90A');
  calculate(plan);
  expect(frame.area!.edges).toHaveLength(5);
  expect(cutOf(third.edge!.p1!.leftEdge, 'lapB')).toEqual(cut);
  expect(other.lapA!.part).toBe(PartUtil.retrieveSectionMainByEdge(other.edge!.p1!.lapEdge));
});

test('a side of a drawn frame keeps its place when it was cut, and its bar when the design is refreshed', () => {
  // bars(plan) covers the whole plan, so the first frame is removed to leave just the drawn one,
  // 2000 by 1500.
  run(new FrameDelCommand(frame));
  const outline = rectangle(9000, 9000, 11000, 10500);
  const drawn = run(new FrameAddCommand(frameScheme('free'), null, DockUtil.FREE, true, outline)).frame!;
  const bar = barOf(addMullion(drawn.area!, upright(drawn.area!, 600)));
  calculate(plan);
  const whole = bars(plan).sort();
  // The side is cut and joined again, which must leave no trace for the refresh below to stumble
  // over.
  for (const type of ['45L', '90A']) run(new StickJointChangeCommand(bar.lapA!, type));
  for (const asEarlier of [false, true]) {
    // In the second round the fourth bar gets another position before the refresh, which must
    // still find the right side and give the same bars.
    if (asEarlier) PartUtil.retrieveFrameInFrame(drawn)[3]!.position = 'K_0';
    run(new FrameApplySchemeCommand(drawn, drawn.scheme as SchemeFrameData, true));
    calculate(plan);
    expect(bars(plan).sort()).toEqual(whole);
  }
});

describe('a frame whose upper side is bent where a mullion cuts through it', () => {
  let bar: ReturnType<typeof barOf>;
  let outline: number[][];
  const corners = (): number[][] => frame.area!.vertexes.map(({ x, y }) => [x - 9000, y - 9000]);
  const switchTo = (id: string): void => {
    const product = DWConfig.instance.product.list.get(id)!;
    expectRoundTrip(new FrameSwitchProductCommand(frame, product));
  };

  beforeEach(() => {
    bar = barOf(addMullion(frame.area!, upright(frame.area!, 600)));
    run(new StickJointChangeCommand(bar.lapB!, '90D'));
    // The upper right corner goes down by 700 after the side was cut. The piece left of the
    // mullion stays level and only the right one slopes, hence five corners with a bend at 600.
    const corner = frame.area!.vertexes.find(({ x, y }) => x === 11000 && y === 9000)!;
    run(new VertexDragCommand(corner, 11000, 9700));
    outline = corners();
    expect(outline).toHaveLength(5);
  });

  test('keeps its outline as another product, and when its design is refreshed', () => {
    switchTo('1102');
    expect(corners()).toEqual(outline);
    // Refreshing applies the frame's own design again, which must not straighten the bent side or
    // drop the corner at the mullion.
    run(new FrameApplySchemeCommand(frame, frame.scheme as SchemeFrameData, true));
    expect(corners()).toEqual(outline);
    switchTo('1101');
    expect(corners()).toEqual(outline);
    expect(barOf(childrenOf(frame, PartCode.STICK)[0]!).lapB!.type).toBe('90D');
  });

  test('gets a straight side when the bar runs through, and whatever ends there follows', () => {
    // The second mullion ends on the sloping piece: halfway between 9600 and 11000 the side has
    // come down by half of 700, to 9350.
    const [, right] = frame.area!.children!;
    const other = barOf(
      addMullion(right!, [
        { x: 10300, y: 9350 },
        { x: 10300, y: 11000 },
      ]),
    );
    // Without the bend the side runs straight from the left corner to the right one, 700 down over
    // 2000. At 600 that is 210 and at 1300 it is 455, so both mullions get shorter, and both must
    // end on the same edge.
    change(bar.lapB!, '90A');
    expect(corners()).toHaveLength(4);
    expect(bar.edge!.p2!.y - 9000).toBe(210);
    expect(other.edge!.p2!.y - 9000).toBe(455);
    expect(other.edge!.p2!.lapEdge).toBe(bar.edge!.p2!.lapEdge);
  });

  test('stays as it is when a straight side would run into a mullion', () => {
    const [left] = frame.area!.children!;
    // The straight side would pass the mullion at 210, below this level bar at 100. The command
    // must refuse and leave the plan's values as they were; it is only run, as there is nothing to
    // undo.
    addMullion(left!, level(left!, 100));
    const before = planValues();
    expect(run(new StickJointChangeCommand(bar.lapB!, '90A')).failure).toBeInstanceOf(RefusedError);
    expect(planValues()).toEqual(before);
  });
});

describe('a side of the frame that ends at such a mullion', () => {
  /** The lower side right of the mullion: from 11000 to 9600. */
  const prepare = (type = '90D'): { side: EdgeData; stick: EdgeData; lap: LapData } => {
    const bar = barOf(addMullion(frame.area!, upright(frame.area!, 600)));
    run(new StickJointChangeCommand(bar.lapA!, type));
    // The lower side runs from right to left, so the piece that ends at the mullion's first point
    // is the one right of it.
    return { side: bar.edge!.p1!.leftEdge!, stick: bar.edge!, lap: bar.lapA! };
  };
  const corners = (): number[][] => frame.area!.vertexes.map(({ x, y }) => [x - 9000, y - 9000]);

  test('is dragged up along it, further, and back', () => {
    const { side, stick } = prepare();
    // The last argument is a distance from where the side is now, negative upwards. The same two
    // edges are used for all three drags, so they must stay part of the frame.
    const drag = (y: number) => expectRoundTrip(new BreakedEdgeDragCommand(side, stick, 0, y));
    const plain = corners();
    drag(-200);
    const stepped = [
      [0, 2000],
      [0, 0],
      [2000, 0],
      [2000, 1800],
      [600, 1800],
      [600, 2000],
    ];
    expect(corners()).toEqual(stepped);
    expect(stick.p1!.dragSplit).toBe(true);
    expect(frame.area!.children!.map(({ bounds }) => bounds.height)).toEqual([2000, 1800]);
    // Adds to the drag before: 1800 - 50 = 1750. The next one reaches 1997, which snaps to 2000,
    // removes the extra corner and clears dragSplit.
    drag(-50);
    expect(corners()[3]).toEqual([2000, 1750]);
    drag(247); // 3 short of the mullion's end: near enough to be in line again
    expect(corners()).toEqual(plain);
    expect(stick.p1!.dragSplit).toBe(false);
  });

  test('is in line again when the bar becomes whole', () => {
    const { lap, side, stick } = prepare('45L');
    // The side is 200 higher than its neighbour when the joint is closed. One bar can't have a
    // step, so the piece returns to the old line and the frame has four corners and its full
    // height.
    run(new BreakedEdgeDragCommand(side, stick, 0, -200));
    change(lap, '90A');
    expect(corners()).toHaveLength(4);
    expect(frame.bounds!.height).toBe(2000);
  });
});

test.each([
  ['a gable', '0,900 0,300 500,0 1000,300 1000,900', true],
  ['whose side has been dragged across it', '0,900 0,600 800,0 800,100 500,-500 1200,600 1200,900', false],
  ['whose leg hangs on a point', '0,300 0,0 1000,0 1000,300 1200,300 1200,900 1000,900 1000,300', false],
  ['on a leg', '0,300 0,0 1000,0 1000,300 600,300 600,900 400,900 400,300', true],
  [
    'whose leg has been dragged off',
    '0,200 0,0 1000,0 1000,300 900,300 900,900 500,900 500,300 990,300 990,200',
    false,
  ],
])('an opening %s', (_case, corners, sound) => {
  // Each corner is written as "x,y" and joined to the next, the last one to the first. In the
  // second shape the line from 800,100 to 500,-500 crosses the slope from 0,600 to 800,0; in the
  // third 1000,300 occurs twice; in the last the line from 500,300 to 990,300 runs back over part
  // of the side from 1000,300 to 900,300.
  const shape = outline(...corners.split(' ').map((at) => at.split(',').map(Number) as [number, number]));
  const { area } = run(new FrameAddCommand(frameScheme('free'), null, DockUtil.FREE, false, shape)).frame!;
  // Equal ends are not enough for this check: an outline that crosses, touches or overlaps itself
  // counts as not closed.
  expect(LapSlideUtil.isClosed(area!)).toBe(sound);
});
