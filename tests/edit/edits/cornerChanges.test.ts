/*
 * Changes corner posts next to a frame: their counted faces, angle, scheme and length, and checks
 * that the parts beyond them move along. Before each test a post is put at the right side of a
 * frame that ends at x = 11000, so the post's left side stays there and a new width shows at its
 * right. Heights run the other way as well: a post follows its frame until it gets a length of its
 * own.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { CornerAcreageType } from '@edit/codes/CornerAcreageType';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { CornerAcreageTypeChangeCommand } from '@edit/edits/corners/CornerAcreageTypeChangeCommand';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { CornerAngleChangeCommand } from '@edit/edits/corners/CornerAngleChangeCommand';
import { CornerLengthChangeCommand } from '@edit/edits/corners/CornerLengthChangeCommand';
import { CornerSchemeChangeCommand } from '@edit/edits/corners/CornerSchemeChangeCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addMullion, cornerScheme, level } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';

let first: PartFrameData;
let post: PartCornerData;
beforeEach(() => {
  openSession({ runMode: 'erp' });
  loadDemoCatalog();
  first = addFirstFrame(); // from 9000 to 11000
  post = run(new CornerAddCommand(cornerScheme('90°转角'), first, DockUtil.RIGHT)).corner!;
});

/** Left and right side of the post. */
const place = (): number[] => [post.bounds!.left, post.bounds!.right];

describe('a post of 80 x 80 mm between two frames', () => {
  let next: PartFrameData;
  let last: PartFrameData;
  beforeEach(() => {
    next = addBeside(first, DockUtil.RIGHT);
    last = addBeside(next, DockUtil.RIGHT);
  });
  const lefts = (): number[] => [next.bounds!.left, last.bounds!.left];

  test('moves all beyond it when another face counts', () => {
    // Both positions are taken while the post is 160 wide, with both faces of 80 counted. They
    // serve for both steps below: one face less moves everything by 80, none at all by 160 from
    // the start, not from the step before.
    const [beside, beyond] = lefts() as [number, number];
    expectRoundTrip(new CornerAcreageTypeChangeCommand(post, CornerAcreageType.A));
    expect([...place(), ...lefts()]).toEqual([11000, 11080, beside - 80, beyond - 80]);
    expectRoundTrip(new CornerAcreageTypeChangeCommand(post, CornerAcreageType.NONE));
    expect([...place(), ...lefts()]).toEqual([11000, 11000, beside - 160, beyond - 160]);
  });

  test('changes its thickness only when it gets straight, or no longer is', () => {
    // 135 degrees keeps the 160 of the right angle, as both faces still count. At 180 the faces no
    // longer add up and 80 remains, so the next frame moves up to 11080.
    expectRoundTrip(new CornerAngleChangeCommand(post, 135));
    expect(place()).toEqual([11000, 11160]);
    expectRoundTrip(new CornerAngleChangeCommand(post, 180));
    expect([...place(), next.bounds!.left]).toEqual([11000, 11080, 11080]);
  });

  test('becomes another kind of post, which is asked its own questions', () => {
    post.orderOptions![0]!.value = '无';
    expectRoundTrip(new CornerSchemeChangeCommand(post, cornerScheme('135°转角')));
    expect([post.label, post.angle, post.section?.edge, next.bounds!.left]).toEqual([
      '135°转角',
      135,
      post.edge,
      post.bounds!.right,
    ]);
    expect(post.section?.profile?.id).toBe('142');
    // toMatchObject compares the length of the arrays too, so a question left over from the former
    // scheme would fail here just as a missing one would.
    const asked = cornerScheme('135°转角').orderOptions!.map(({ id }) => ({ templateID: id, value: '无' }));
    expect(post.orderOptions).toMatchObject(asked);
  });
});

test('a post with a length of its own no longer follows its frame', () => {
  expectRoundTrip(new CornerLengthChangeCommand(post, 2400));
  expect([post.bounds!.top, post.bounds!.bottom, post.height]).toEqual([9000, 11400, 2400]);
  // Without a side the length changes at the bottom, 9000 + 2400 = 11400. With 'left' the bottom
  // stays and the top moves to 11400 - 1000 = 10400.
  expectRoundTrip(new CornerLengthChangeCommand(post, 1000, 'left'));
  expect([post.bounds!.top, post.bounds!.bottom]).toEqual([10400, 11400]);
});

test('a post follows a side that a mullion has cut', () => {
  const [bar] = childrenOf(addMullion(first.area!, level(first.area!, 600)), PartCode.SECTION_STICK);
  // The joint lets the mullion cut through the frame's right side, which then consists of pieces.
  // The post has to take its height from the whole side, 2400, and not from one piece.
  run(new StickJointChangeCommand(bar!.lapB!, '45L'));
  expectRoundTrip(new VertexChangeCommand(first, 'y', 2400));
  expect(post.height).toBe(2400);
});

test('posts in a row all follow their frame, and the one that has a length of its own', () => {
  const [second, third] = [1, 2].map(() => {
    // The last corner is looked up again in each pass, so the second post is attached to the first
    // one and the third to the second.
    const last = [...DWConfig.instance.project.data!.corners].at(-1)!;
    return run(new CornerAddCommand(cornerScheme('90°转角'), last, DockUtil.RIGHT)).corner!;
  }) as [PartCornerData, PartCornerData];
  const heights = (): number[] => [post, second, third].map(({ height }) => height);
  for (const height of [1500, 2300]) {
    expectRoundTrip(new VertexChangeCommand(first, 'y', height));
    expect(heights()).toEqual([height, height, height]);
  }
  // A length given to the last post goes back along the row to the first, which stands at the
  // frame.
  expectRoundTrip(new CornerLengthChangeCommand(third, 1200));
  expect(heights()).toEqual([1200, 1200, 1200]);
});
