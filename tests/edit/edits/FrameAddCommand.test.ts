/*
 * Checks where a new frame ends up, what it is linked to and what it is built of. The first group
 * adds the main frame to an empty plan, the second adds frames beside it or standing free, and the
 * last two tests look at host ids and labels after an undo. Most additions go through a round trip
 * of doing and undoing before the result is read. The expected boxes are x, y, width and height in
 * plan coordinates, where y grows downwards and the first square frame covers 9000 to 11000 both
 * ways.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameApplySchemeCommand } from '@edit/edits/frames/FrameApplySchemeCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Point } from '@edit/geometry/plane/Point';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, planValues, run } from '@tests/fixtures/edits';
import { boxOf, frameScheme, rectangle } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

const { LEFT, TOP, RIGHT, BOTTOM, FREE } = DockUtil;

let session: Session;
/**
 * Opens a new session in the given mode and replaces the shared one. A test that needs another
 * mode has to call this before it touches the session, since settings made on the earlier one
 * would be lost.
 */
const start = (runMode = 'erp'): void => {
  session = openSession({ runMode });
  loadDemoCatalog();
};
// The arrow function keeps the context that vitest hands to its hooks from arriving as the run
// mode.
beforeEach(() => start());

const addFirst = (shape?: string): PartFrameData =>
  expectRoundTrip(new FrameAddCommand(frameScheme(shape), null, FREE, true)).frame!;

describe('the first frame', () => {
  test.each(['square', 'arc', 'missing_tr'])('of the shape "%s"', (shape) => {
    const frame = addFirst(shape);
    expect([frame.bale, frame.main, frame.position, frame.selected]).toEqual(['K1', true, '-1', true]);
    expect(boxOf(frame).slice(0, 3)).toEqual([9000, 9000, 2000]);
    for (const bar of frame.children as PartSectionData[]) {
      expect(bar.edge).not.toBeNull();
      // Bars of the frame itself have to meet a neighbour at both ends, so that the outline is
      // closed; other kinds of bar are held only to having an edge.
      if (bar.code === 'section_frame') expect([bar.lapA!.part, bar.lapB!.part]).not.toContain(null);
    }
  });

  test('of the platform fills the measured opening and has a sill', () => {
    start('cvn');
    session.config.yun.length = 1500;
    session.config.yun.height = 1200;
    const frame = addFirst();
    // The opening is centred on the point (10000, 10000): 9000 + (2000 − 1500) / 2 = 9250 and 9000
    // + (2000 − 1200) / 2 = 9400.
    expect(boxOf(frame)).toEqual([9250, 9400, 1500, 1200]);
    const sills = frame.children.filter((part) => part.code === 'section_sill') as PartSectionData[];
    expect(sills.map((sill) => [sill.number, (sill as PartSectionData & { position: string }).position])).toEqual([
      ['SILL_A', 'WS_0'],
      ['SILL_A', 'WS_1'],
      ['SILL_A', 'WS_2'],
      ['SILL_A', 'WS_3'],
      ['SILL_B', 'WS_0'],
      ['SILL_B', 'WS_2'],
    ]);
    // SILL_A runs along all four edges, SILL_B along edges 0 and 2 alone, so the index starts
    // again at 0 for the second kind.
    expect(sills.map((sill) => sill.edge!.index)).toEqual([0, 1, 2, 3, 0, 2]);
    // The first and the last SILL_A point at each other, which closes the ring.
    expect([sills[0]!.lapA!.part, sills[3]!.lapB!.part]).toEqual([sills[3], sills[0]]);
  });

  test('of a free shape keeps the mitres of its sill when it is built anew', () => {
    start('cvn');
    const outline = rectangle(9000, 9000, 11000, 10500);
    const frame = run(new FrameAddCommand(frameScheme('free'), null, FREE, true, outline)).frame!;
    const sills = childrenOf(frame, PartCode.SECTION_SILL);
    // Lists the ids of the neighbours at both ends of every sill, in order, so that a lost or
    // swapped joint shows up as a difference.
    const joints = (): unknown[] => sills.flatMap(({ lapA, lapB }) => [lapA!.part?.id, lapB!.part?.id]);
    const before = joints();
    run(new FrameApplySchemeCommand(frame, frame.scheme as SchemeFrameData, true));
    expect(joints()).toEqual(before);
  });

  test('takes the colours chosen last where the series offers them', () => {
    const { config } = session;
    const { list } = config.material;
    config.scData.color.frameA = list.get('33')!;
    config.scData.color.frameB = list.get('33')!; // offered indoors only
    // Both sides asked for '33'. Side a gets it, while side b falls back to '32' because the
    // series does not offer '33' there.
    expect(addFirst().colors).toMatchObject({ aID: '33', bID: '32' });
  });

  test('has its own log lines for adding, undoing and redoing', () => {
    addFirst();
    const { operation } = session.config.project.data!;
    // The pattern picks out the undo prefix and the name of the step separately, so a log line
    // that holds both yields two matches. That is how three log lines can give four entries.
    expect(operation.match(/撤销:|添加框 ’K1’/g)?.slice(0, 4)).toEqual([
      '添加框 ’K1’',
      '撤销:',
      '添加框 ’K1’',
      '添加框 ’K1’',
    ]);
  });

  test('keeps a drawn outline with its arc', () => {
    const { sections } = rectangle(9000, 9000, 10000, 10500);
    // Leaves out the section at index 1, the straight top, whose place the arc takes.
    const [left, , right, bottom] = sections;
    // The arc has its centre at (9500, 9000) and a radius of 500, so it rises to y = 8500 and the
    // box becomes 10500 − 8500 = 2000 high.
    const roof = new Arc2D(new Point(9000, 9000), new Point(10000, 9000), new Point(9500, 9000), false);
    const shape = new Shape2D([left!, roof, right!, bottom!]);
    const { frame } = expectRoundTrip(new FrameAddCommand(frameScheme('free'), null, FREE, true, shape));
    expect(boxOf(frame!)).toEqual([9000, 8500, 1000, 2000]);
    expect(PartUtil.retrieveFrameInFrame(frame!).map((bar) => bar.position)).toEqual(['K_0', 'K_1', 'K_2', 'K_3']);
  });
});

// The last two columns name the link on the new frame and the opposite link on the first one; both
// have to be set. The new frame takes its size along the shared side from the first: on the left
// it is 1000 by 2000 and starts at 9000 − 1000 = 8000, while the half disc above is 2000 by 1000
// and starts at y = 8000.
describe('beside a frame of 2000 by 2000', () => {
  test.each([
    ['left', LEFT, 'square', [8000, 9000, 1000, 2000], 'rigupRight', 'rigupLeft'],
    ['above', TOP, 'square', [9000, 7000, 2000, 2000], 'rigupBottom', 'rigupTop'],
    ['above, a half disc', TOP, 'arc', [9000, 8000, 2000, 1000], 'rigupBottom', 'rigupTop'],
    ['right', RIGHT, 'square', [11000, 9000, 1000, 2000], 'rigupLeft', 'rigupRight'],
    ['below', BOTTOM, 'square', [9000, 11000, 2000, 2000], 'rigupTop', 'rigupBottom'],
  ] as const)('%s', (_name, side, shape, bounds, own, other) => {
    const first = addFirst();
    const frame = expectRoundTrip(new FrameAddCommand(frameScheme(shape), first, side)).frame!;
    expect(boxOf(frame)).toEqual(bounds);
    expect([frame.position, frame[own], first[other]]).toEqual([String(side), first, frame]);
    expect([frame.bale, frame.main]).toEqual(['K2', false]);
  });

  test('not where something of its group stands already', () => {
    const first = addFirst();
    const right = run(new FrameAddCommand(frameScheme(), first, RIGHT)).frame!;
    const below = run(new FrameAddCommand(frameScheme(), right, BOTTOM)).frame!;
    // Fills the place left of the lower right frame without linking the two directly, so the
    // refusal has to come from comparing places within the group, not from a link that is already
    // taken.
    run(new FrameAddCommand(frameScheme(), first, BOTTOM));
    const before = planValues();
    expect(run(new FrameAddCommand(frameScheme(), below, LEFT)).failed).toBe(true);
    // A refused command must leave the plan exactly as it was.
    expect(planValues()).toEqual(before);
  });

  test('a half disc carries a frame below it, but no other half disc', () => {
    const arch = addFirst('arc');
    // The refused half disc must not occupy the side, because the next line docks a square frame
    // in the same place.
    expect(run(new FrameAddCommand(frameScheme('arc'), arch, BOTTOM)).failed).toBe(true);
    expect(run(new FrameAddCommand(frameScheme(), arch, BOTTOM)).failed).toBe(false);
  });

  test('standing free, clear of all that is there', () => {
    const first = addFirst();
    run(new WallAddCommand(RIGHT, first));
    const frame = expectRoundTrip(new FrameAddCommand(frameScheme())).frame!;
    // The first frame ends at x = 11000; the wall stands to its right, so the free frame starts
    // beyond that, at 11520.
    expect([boxOf(frame), frame.position]).toEqual([[11520, 9000, 2000, 2000], '-1']);
    for (let i = 0; i < 3; i++) run(new FrameAddCommand(frameScheme()));
    const drawn = run(new FrameAddCommand(frameScheme(), null, FREE, false, rectangle(8500, 9500, 9500, 10500)));
    for (let i = 0; i < 3; i++) run(new WallAddCommand());
    const { frames, walls } = session.config.project.data!;
    const boxes = [...frames, ...walls.toArray()].map(({ bounds }) => bounds!);
    // Compares every pair of boxes once, by testing each against those after it in the list. Walls
    // take part too, including those added after the frames.
    expect(boxes.some((box, i) => boxes.slice(i + 1).some((other) => RectangleUtil.overlap(box, other)))).toBe(false);
    // The drawn frame overlapped the first one where it was drawn. It may be moved, but it keeps
    // its size of 1000 by 1000.
    expect(boxOf(drawn.frame!).slice(2)).toEqual([1000, 1000]);
  });

  test('a drawn outline is moved there', () => {
    const first = addFirst();
    const shape = rectangle(100, 100, 700, 900);
    const frame = expectRoundTrip(new FrameAddCommand(frameScheme('free'), first, BOTTOM, false, shape)).frame!;
    // The outline of 600 by 800 moves from (100, 100) to the lower edge of the first frame. Its
    // position stays '-1', unlike that of a docked square frame, although the links on both sides
    // are set.
    expect([boxOf(frame), frame.position]).toEqual([[9000, 11000, 600, 800], '-1']);
    expect([frame.rigupTop, first.rigupBottom]).toEqual([first, frame]);
  });
});

test('a partial plan without parts belongs to its first frame', () => {
  const plan = session.config.project.data!;
  plan.hasHostIDs = true;
  const frame = addFirst();
  // Adding the frame enters its id as host, and undoing takes it out again, so no id of a removed
  // frame stays behind.
  expect(plan.hostIDs).toEqual([frame.id]);
  session.presenter.undo();
  expect(plan.hostIDs).toEqual([]);
});

test('labels count on after an undone frame', () => {
  const first = addFirst();
  run(new FrameAddCommand(frameScheme(), first, RIGHT));
  session.presenter.undo();
  // The undone frame had been K2. Its label is free again, so the next frame becomes K2 and no gap
  // appears.
  expect(run(new FrameAddCommand(frameScheme(), first, LEFT)).frame!.bale).toBe('K2');
});
