/*
 * Bends the sides of frames and mullions into arcs and straightens them, and checks that openings,
 * neighbours, walls and the sill follow. Edits that have to succeed run as commands; those that
 * may be refused go through session.logics.property, which adds a prompt and leaves the edge as it
 * was. A frame starts at 9000 in both directions and y grows downward, so a higher arch has a
 * smaller y. A new arc is an eighth of its chord high: 250 for 2000.
 */
import { beforeEach, expect, test } from 'vitest';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { PartCode } from '@edit/codes/PartCode';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { EdgeArcHeightChangeCommand } from '@edit/edits/frames/EdgeArcHeightChangeCommand';
import { EdgeCodeChangeCommand } from '@edit/edits/frames/EdgeCodeChangeCommand';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { VertexDragCommand } from '@edit/edits/frames/VertexDragCommand';
import { SectionBaselabelChangeCommand } from '@edit/edits/parts/SectionBaselabelChangeCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addMullion, level, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
  plan = session.config.project.data!;
});

/**
 * The arc is a new object that takes over the id of the straight edge, so callers have to go on
 * with the returned edge and not with the one they passed in.
 */
const bend = (edge: ConstructorParameters<typeof EdgeCodeChangeCommand>[0]): EdgeArcData =>
  expectRoundTrip(new EdgeCodeChangeCommand(edge, EdgeCode.ARC)).edgeNew as EdgeArcData;

test('each side of a frame bulges outward as an arc, and becomes straight again', () => {
  const frame = addFirstFrame();
  for (const [side, grown] of [
    [0, 'width'],
    [1, 'height'],
    [2, 'width'],
    [3, 'height'],
  ] as const) {
    // The side is read from the area again in each pass, since bending replaces the edge object.
    // Straightening it at the end brings the size back from 2250 to 2000, so each side is tested
    // alone.
    const old = frame.area!.edges[side]!;
    const arc = bend(old);
    expect([arc.id, arc.arcHeight, arc.superPart?.code]).toEqual([old.id, 250, PartCode.SECTION_FRAME]);
    expect(frame.bounds![grown]).toBeCloseTo(2250, 1);
    run(new EdgeCodeChangeCommand(arc, EdgeCode.LINE));
    expect(frame.bounds![grown]).toBe(2000);
  }
});

test('the arch of a half disc stays one: straight, it would lie on the other side', () => {
  const [arch] = addFirstFrame('arc').area!.edges as [EdgeArcData];
  expect([arch.codeChangable, arch.arcHeightChangable]).toEqual([false, true]);
});

test('a half disc is not turned inside out: panes would come out larger than the frame', () => {
  const [arch] = addFirstFrame('arc').area!.edges as [EdgeArcData];
  // -300 would turn the arch inside out and is refused; 300 is accepted. One prompt for two calls
  // shows which of them failed.
  for (const height of [-300, 300]) session.logics.property.changeArcHeight(arch, height);
  expect([arch.arcHeight, session.prompts]).toEqual([300, ['弧高超出了可设置范围！']]);
});

test('a mullion under a flat arch does not become a higher one', () => {
  const frame = addFirstFrame();
  const { property } = session.logics;
  const arch = bend(frame.area!.edges[1]!);
  // The mullion is drawn along the chord of the arch. Bent, it would rise 250 above that line,
  // beyond the 200 that the arch has, and so leave the frame.
  property.changeArcHeight(arch, 200);
  const mullion = addMullion(
    frame.area!,
    [arch.p1!, arch.p2!].map(({ x, y }) => ({ x, y })),
  );
  property.changeEdgeCode(mullion.edge!, EdgeCode.ARC); // 250 high
  expect([mullion.edge!.code, session.prompts]).toEqual([EdgeCode.LINE, ['尺寸超出了限制范围！']]);
});

test('an arched mullion with another one close below does not become straight', () => {
  const frame = addFirstFrame();
  // Straight, the upper mullion lies at 9000 + 800 = 9800; as an arc it peaks at 9550. The lower
  // one peaks at 10000 - 250 = 9750, so it fits below the arc but would cross the straight line.
  const upper = bend(addMullion(frame.area!, level(frame.area!, 800)).edge!);
  const below = frame.area!.children!.at(-1)!;
  bend(
    addMullion(
      below,
      [9000, 11000].map((x) => ({ x, y: 10000 })),
    ).edge!,
  );
  session.logics.property.changeEdgeCode(upper, EdgeCode.LINE); // the lower one reaches up to 9750
  expect([plan.edges.get(upper.id), session.prompts]).toEqual([upper, ['尺寸超出了限制范围！']]);
});

test('what stands on an arch comes along when that gets lower', () => {
  const disc = addFirstFrame('arc'); // 1000 high, from 9000 to 10000
  const above = addBeside(disc, DockUtil.TOP);
  const wall = run(new WallAddCommand(DockUtil.BOTTOM, disc)).wall!;
  const [arch] = disc.area!.edges as [EdgeArcData];
  // The base of the disc stays at 10000, and with it the wall below. The top comes down from 9000
  // to 9600, and the frame above has to come down by the same 600.
  expectRoundTrip(new EdgeArcHeightChangeCommand(arch, 400));
  expect([Math.round(disc.height), Math.round(above.bounds!.bottom), wall.top]).toEqual([400, 9600, 10000]);
});

test('the walls around a frame follow its corner', () => {
  const frame = addFirstFrame();
  const sides = [DockUtil.LEFT, DockUtil.TOP, DockUtil.RIGHT];
  const [left, above, right] = sides.map((side) => run(new WallAddCommand(side, frame)).wall!);
  // Dragging the upper left corner up by 300 moves the walls that touch it. The one above keeps
  // its height of 120, and the one on the right stays, as its corner has not moved.
  expectRoundTrip(new VertexDragCommand(frame.area!.vertexes[1]!, 9000, 8700));
  expect([left!.top, above!.bottom, above!.height, right!.top]).toEqual([8700, 8700, 120, 9000]);
});

test('an arch keeps the height that it was first drawn with, also when a later one is undone', () => {
  const frame = addFirstFrame();
  const arc = bend(frame.area!.edges[1]!);
  // This shortens the chord from 2000 to 1600, for which a new arc would be 200 high. The undo
  // below must restore the stored 250 and not work the height out again.
  run(new VertexDragCommand(frame.area!.vertexes[2]!, 10600, 9000));
  run(new EdgeArcHeightChangeCommand(arc, 100));
  session.presenter.undo();
  expect(arc.arcHeight).toBe(250); // not an eighth of 1600
});

test.each([
  ['left to right', false],
  ['right to left', true],
])('a mullion drawn %s bulges upward, and the openings beside it share its arc', (_name, reversed) => {
  const frame = addFirstFrame();
  const mullion = addMullion(frame.area!, level(frame.area!, 1000));
  // Swapping the ends reverses the direction of the edge, so the same upward bulge needs a height
  // of -250 and clockwise true. In both cases the middle of the arc lies at 1000 - 250 = 750 below
  // the frame's top.
  if (reversed) [mullion.edge!.p1, mullion.edge!.p2] = [mullion.edge!.p2, mullion.edge!.p1];
  const arc = bend(mullion.edge!);
  expect([arc.clockwise, arc.arcHeight]).toEqual([reversed, reversed ? -250 : 250]);
  expect(arc.assist.y).toBeCloseTo(frame.bounds!.top + 750, 1);
  const pieces = (arc.children?.toArray() ?? []) as EdgeArcData[];
  expect(pieces.map(({ arcCenter }) => arcCenter)).toEqual([arc.arcCenter, arc.arcCenter]);
  for (const { assist } of pieces) expect(assist.y).toBeCloseTo(arc.assist.y, 2);
  expect(plan.areas.toArray().every(({ closed }) => closed)).toBe(true);

  // Negating the height mirrors the arc at its chord, from 750 to 1000 + 250 = 1250, whichever way
  // it was drawn.
  expectRoundTrip(new EdgeArcHeightChangeCommand(arc, -arc.arcHeight));
  expect(arc.assist.y).toBeCloseTo(frame.bounds!.top + 1250, 1);
  expect(plan.areas.toArray().every(({ closed }) => closed)).toBe(true);
});

test('a frame that is bent along its width becomes flat when a side becomes an arc', () => {
  const frame = addFirstFrame();
  run(new ElevationArcChangeCommand(frame, null, ArcMathUtil.calcArc1(2000, 200)));
  bend(frame.area!.edges[1]!);
  expect(frame.arcInfo).toBeNull();
  session.presenter.undo();
  expect(frame.arcInfo).not.toBeNull();
});

test('mullions in one line take over the base line; others stay', () => {
  const frame = addFirstFrame();
  addMullion(frame.area!, level(frame.area!, 1000));
  const [above, below] = frame.area!.children!;
  // Both stand at 800, one above the level bar and one below it, so they continue each other
  // although they are separate mullions. The one added next is out of that line and has to keep
  // its XZJ.
  const mullions = [addMullion(above!, upright(above!, 800)), addMullion(below!, upright(below!, 800))];
  const last = frame.area!.children!.at(-1)!;
  const [first, second, apart] = [...mullions, addMullion(last, upright(last, 400))].map((mullion) =>
    plan.partsOf(PartCode.SECTION_STICK).find(({ stick }) => stick === mullion)!,
  );
  expectRoundTrip(new SectionBaselabelChangeCommand(first!, 'XZZ'));
  const lines = [first, second, apart].map((bar) => [bar!.baselabel, bar!.baseline]);
  expect(lines).toEqual([
    ['XZZ', 1],
    ['XZZ', 1],
    ['XZJ', 0.5],
  ]);
});

test('a sill that gets its first height is as wide as the main frame', () => {
  addFirstFrame();
  expectRoundTrip(new FrameSillHeightChangeCommand(plan, 'sillHeight', 900));
  expect([plan.sillHeight, plan.sillWidth, plan.frameWall.realBottom - plan.frameWall.top]).toEqual([900, 2000, 900]);
  // Once the sill has a width, it can differ from that of the main frame, and the wall below
  // follows it.
  run(new FrameSillHeightChangeCommand(plan, 'sillWidth', 1500));
  expect([plan.sillWidth, plan.frameWall.width]).toEqual([1500, 1500]);
});
