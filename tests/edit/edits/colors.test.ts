/*
 * Recolours frames and corner posts, one at a time or all at once, and checks which side each
 * colour lands on. coatsOf lists a before b, and a is the indoor side, b the outdoor one. Each
 * test starts with a frame that is white indoors and grey outdoors, in a session opened for it. A
 * part with a single colour carries it on both sides and goes by the outdoor colour of parts that
 * have two.
 */
import { beforeEach, expect, test } from 'vitest';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { ChangeAllMaterialCommand } from '@edit/edits/colours/ChangeAllMaterialCommand';
import { MaterialChangeCommand } from '@edit/edits/colours/MaterialChangeCommand';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { assign } from '@edit/framework/records/assign';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { cornerScheme } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

const [WHITE, GREY, WALNUT] = ['31', '32', '33'] as const;

let session: Session;
let frame: PartFrameData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  frame = addFirstFrame();
});

const colour = (id: string) => session.config.material.list.get(id)!;
const coatsOf = ({ colors }: PartFrameData | PartCornerData): string[] => [colors.aID, colors.bID];

test('one side of a frame, and new frames take after it', () => {
  frame.colors.colorInvalidB = true;
  expect(coatsOf(frame)).toEqual([WHITE, GREY]);
  expectRoundTrip(new MaterialChangeCommand(frame, frame.colors, true, 'b', colour(WHITE)));
  expect([coatsOf(frame), frame.colors.colorInvalidB]).toEqual([[WHITE, WHITE], false]);
  expect(coatsOf(addBeside(frame, DockUtil.RIGHT))).toEqual([WHITE, WHITE]);
  // Taken back, the frame's former colour is the last one it was given.
  session.presenter.undo();
  // The first undo removed the frame that was added beside; this one takes back the colour itself.
  session.presenter.undo();
  expect(session.config.scData.color.frameB).toBe(colour(GREY));
});

test('a frame with a single colour has it on both sides, and gets back two', () => {
  assign(frame.colors, { a: colour(WHITE), b: colour(WALNUT) });
  // With false for two colours, grey is given for side a but covers b as well. Undo has to bring
  // back both former colours, white and walnut, not one of them twice.
  expectRoundTrip(new MaterialChangeCommand(frame, frame.colors, false, 'a', colour(GREY)));
  expect(coatsOf(frame)).toEqual([GREY, GREY]);
});

test('for all: a side stays a side, and what the series lacks is left out', () => {
  const next = addBeside(frame, DockUtil.RIGHT);
  const post = run(new CornerAddCommand(cornerScheme('90°转角'), next, DockUtil.RIGHT)).corner!;
  const all = [frame, next, post];
  // Walnut is only for indoors.
  expectRoundTrip(new ChangeAllMaterialCommand('frame', true, 'a', colour(WALNUT), 'b', colour(WALNUT)));
  expect(all.map(coatsOf)).toEqual(Array(3).fill([WALNUT, GREY]));
  // The call before asked for walnut on both sides and left b grey, without failing for side a.
  // This one, which ends with 1, does put walnut on b.
  expectRoundTrip(new ChangeAllMaterialCommand('frame', true, 'b', colour(WALNUT), '', null, 1));
  expect(all.map(coatsOf)).toEqual(Array(3).fill([WALNUT, WALNUT]));
});

test.each([
  ['both colours', 'a', 'b', [WHITE, WHITE], [WALNUT, GREY]],
  ['outdoors alone', 'b', '', [WALNUT, WALNUT], [WHITE, WALNUT]],
  ['indoors alone', 'a', '', [WHITE, GREY], [WALNUT, GREY]],
] as const)(
  'a post with one colour follows the outdoor one of a frame with two: %s',
  (_name, side, sideB, single, two) => {
    const post = run(new CornerAddCommand(cornerScheme('90°转角'), frame, DockUtil.RIGHT)).corner!;
    post.multiColor = false;
    const sideBColour = sideB ? colour(WHITE) : null;
    if (sideB) frame.colors.b = colour(WHITE);
    // A change of b reaches both sides of the post, a change of a does not touch it. In the last
    // row the post even keeps white and grey, since setting multiColor to false leaves the stored
    // colours alone.
    expectRoundTrip(new ChangeAllMaterialCommand('frame', true, side, colour(WALNUT), sideB, sideBColour, 1));
    expect(coatsOf(post)).toEqual(single);
    expect(coatsOf(frame)).toEqual(sideB ? [WALNUT, WHITE] : two);
  },
);

test('the only colour of a post is the outdoor one of all that have two', () => {
  const post = run(new CornerAddCommand(cornerScheme('90°转角'), frame, DockUtil.RIGHT)).corner!;
  post.multiColor = false;
  // Given as side a of a post with one colour, white arrives on side b of the frame. The frame's a
  // was white from the start, so the change shows in b, which was grey.
  expectRoundTrip(new ChangeAllMaterialCommand('corner', false, 'a', colour(WHITE)));
  expect([coatsOf(post), coatsOf(frame)]).toEqual([
    [WHITE, WHITE],
    [WHITE, WHITE],
  ]);
});
