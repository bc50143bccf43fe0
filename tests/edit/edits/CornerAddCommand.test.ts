/*
 * Adds and deletes corner posts and checks their size, place, links and main flag, both against a
 * frame and on their own. Every test starts with a new session and its empty plan, and most edits
 * go through expectRoundTrip. The expected boxes follow from the widths of the three schemes and
 * from a frame that covers 9000 to 11000 both ways.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { Module } from '@edit/codes/kinds';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { CornerDelCommand } from '@edit/edits/corners/CornerDelCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addMullion, cornerScheme, upright } from '@tests/fixtures/fillings';
import { addFirstFrame, frameScheme } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

const { LEFT, TOP, RIGHT, BOTTOM, FREE, FREE_VERTICAL } = DockUtil;
/** 80 mm wide on both faces; 60 mm at 135 degrees; 20 mm, straight on. */
const [TURN, WIDE_TURN, STRAIGHT] = ['90°转角', '135°转角', '直拼'];

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
});

/**
 * Without a part the post stands free, which is why FREE is the default position.
 */
const add = (name: string, part: Module | null = null, pos: number = FREE): PartCornerData =>
  expectRoundTrip(new CornerAddCommand(cornerScheme(name), part, pos)).corner!;
const boxOf = ({ bounds }: Module): number[] => [bounds!.left, bounds!.top, bounds!.width, bounds!.height];

describe('against a frame from 9000 to 11000', () => {
  // At 90 degrees both faces of 80 add up to 160, so a post on the left begins at 9000 - 160 =
  // 8840, and one on the right at 11000.
  test.each([
    ['left', LEFT, [8840, 9000, 160, 2000], 'corner_v', 'rigupRight', 'rigupLeft'],
    ['above', TOP, [9000, 8840, 2000, 160], 'corner_h', 'rigupRight', 'rigupTop'],
    ['right', RIGHT, [11000, 9000, 160, 2000], 'corner_v', 'rigupLeft', 'rigupRight'],
    ['below', BOTTOM, [9000, 11000, 2000, 160], 'corner_h', 'rigupLeft', 'rigupBottom'],
  ] as const)('%s', (_name, side, box, shape, own, other) => {
    const frame = addFirstFrame();
    const corner = add(TURN!, frame, side);
    expect([boxOf(corner), corner.shape, corner.height]).toEqual([box, shape, 2000]);
    // The post links to its frame by rigupLeft or rigupRight even when it lies above or below,
    // while the frame uses the name of the side.
    expect([corner[own], frame[other], corner.belong, corner.bale]).toEqual([frame, corner, frame, 'Z1']);
    expect(plan.cornerTexts.toArray().map((text) => text.corner)).toEqual([corner]);

    expectRoundTrip(new CornerDelCommand(corner));
    // What remains is the frame's own outline of four edges and four vertices, without a link to
    // the post.
    expect([frame[other], plan.cornerTexts.length, plan.edges.length, plan.vertexes.length]).toEqual([null, 0, 4, 4]);
  });

  test('a post between frames is as long as both stand beside it', () => {
    const frame = addFirstFrame();
    const corner = add(TURN!, frame, RIGHT);
    const { frame: next } = expectRoundTrip(new FrameAddCommand(frameScheme(), frame, RIGHT));
    // The new frame is docked to the first one, yet it starts behind the post, at 11000 + 160, and
    // is linked to the post.
    expect([next!.bounds!.left, corner.rigupRight, next!.rigupLeft]).toEqual([11160, next, corner]);
    const { colors } = corner;
    expect([colors.aID, colors.bID]).toEqual([frame.colors.aID, frame.colors.bID]);
  });
});

test('two posts run straight on, and the first stays against its frame', () => {
  const frame = addFirstFrame();
  const first = add(WIDE_TURN!, frame, RIGHT);
  // Two faces of 60 make 120 while the post still turns a corner.
  expect([first.angle, boxOf(first)]).toEqual([135, [11000, 9000, 120, 2000]]);
  const second = add(TURN!, first, RIGHT);
  // Docking a second post straightens and locks both, and they take up one face each: 60, then 80
  // from 11060 on.
  expect([first.angle, first.lock, boxOf(first)]).toEqual([180, 1, [11000, 9000, 60, 2000]]);
  expect([second.angle, second.lock, boxOf(second)]).toEqual([180, 1, [11060, 9000, 80, 2000]]);
  // The second post touches only the first, but still belongs to the frame.
  expect([second.belong, first.rigupRight, second.rigupLeft]).toEqual([frame, second, first]);
  session.presenter.undo();
  // Undo restores the values on the same object, so first can simply be read again.
  expect([first.angle, boxOf(first)]).toEqual([135, [11000, 9000, 120, 2000]]);
});

describe('on its own', () => {
  test('in the middle of an empty sketch', () => {
    // The length is centred on 10000, and the thickness of 20 ends there.
    expect(boxOf(add(STRAIGHT!))).toEqual([9000, 9980, 2000, 20]);
    expect(boxOf(add(STRAIGHT!, null, FREE_VERTICAL))).toEqual([9980, 9000, 20, 2000]);
  });

  test('beyond the rulers of a frame', () => {
    const frame = addFirstFrame();
    // The rulers above the frame take 640, and the post lies beyond them.
    expect(boxOf(add(STRAIGHT!))).toEqual([9000, 9000 - 640 - 20, 2000, 20]);
    // The mullion raises the space needed above to 800 and leaves the left side at 640. The posts
    // already placed push nothing outwards.
    addMullion(frame.area!, upright(frame.area!, 600));
    expect(boxOf(add(STRAIGHT!))).toEqual([9000, 9000 - 800 - 20, 2000, 20]);
    expect(boxOf(add(STRAIGHT!, null, FREE_VERTICAL))).toEqual([9000 - 640 - 20, 9000, 20, 2000]);
  });

  test('the first one is the main one, until it is deleted', () => {
    const [first, second, third] = [add(TURN!), add(TURN!), add(TURN!)];
    expect([first, second, third].map(({ index, main }) => [index, main])).toEqual([
      [0, true],
      [1, false],
      [2, false],
    ]);
    expectRoundTrip(new CornerDelCommand(first!));
    // The role of main post passes to the next one in line, and undo gives it back to the first.
    expect([second!.main, third!.main]).toEqual([true, false]);
    session.presenter.undo();
    expect([first!.main, second!.main]).toEqual([true, false]);
  });
});

test('a partial plan without parts belongs to its first post', () => {
  // Must be set before the post is added, because the host ids are filled in by that edit.
  plan.hasHostIDs = true;
  const corner = add(TURN!);
  expect(plan.hostIDs).toEqual([corner.id]);
  run(new CornerDelCommand(corner));
  expect(plan.hostIDs).toEqual([]);
});
