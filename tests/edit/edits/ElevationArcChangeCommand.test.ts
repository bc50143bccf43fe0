/*
 * Checks how a frame is bent into an arc and made straight again, and the arithmetic behind it.
 * The first tests run edits in a newly opened session with the demo catalogue and then read the
 * frame; the later ones call the arc helpers directly, without adding a frame. The length of the
 * arc stands for the width of the frame, so bending, resizing and straightening have to agree on
 * that one number.
 */
import { beforeEach, expect, test } from 'vitest';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { ElevationArcUtil } from '@edit/edits/frames/ElevationArcUtil';
import { ElevationArvMoveCommand } from '@edit/edits/frames/ElevationArvMoveCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip } from '@tests/fixtures/edits';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
});

test('a frame is as wide as its arc is long, and keeps that width when it is made straight', () => {
  const frame = addFirstFrame();
  const arc = ArcMathUtil.calcArc1(2600, 300);
  expectRoundTrip(new ElevationArcChangeCommand(frame, null, arc));
  expect([frame.width, frame.arcInfo]).toEqual([2600, arc]);
  expectRoundTrip(new ElevationArcChangeCommand(frame, frame.arcInfo, null));
  expect([frame.width, frame.arcInfo]).toEqual([2600, null]);
});

test('a wider frame keeps the height of its arc, a narrow one has no room for it', () => {
  const frame = addFirstFrame();
  expectRoundTrip(new ElevationArcChangeCommand(frame, null, ArcMathUtil.calcArc1(2000, 600)));
  const resize = (width: number): void => {
    expectRoundTrip(new VertexChangeCommand(frame, 'x', width));
  };
  resize(3000);
  expect(frame.arcInfo).toMatchObject({ arcLength: 3000, chordHeight: 600 });
  resize(1500);
  // The height can be no more than that of a semicircle, whose radius is its length divided by π:
  // 1500 / π is about 477.5, so the earlier 600 is cut down.
  expect(frame.arcInfo!.chordHeight).toBeCloseTo(1500 / Math.PI);
});

test('a moved label leaves the plan unsaved, also when it is moved back', () => {
  const frame = addFirstFrame();
  const { logics, presenter, config } = session;
  expectRoundTrip(new ElevationArvMoveCommand(frame, -250));
  expect(frame.arcTextTop).toBe(-250);
  // Clears the unsaved mark first, so that the mark found after the undo can only come from the
  // undo itself.
  logics.project.invalidateSave(false);
  presenter.undo();
  expect([frame.arcTextTop, config.project.data!.needSave]).toEqual([-180, true]);
});

// All three rows describe one arc: chord 1800 and angle 1.5 radians, hence a radius of 900 /
// sin(0.75), about 1320.4.
test.each([
  ['chord alone', { chordLength: 1800 }],
  ['chord and height', { chordLength: 1800, chordHeight: ArcMathUtil.calcArc5(1800, 1.5).chordHeight }],
  ['chord and radius', { chordLength: 1800, radius: 1800 / 2 / Math.sin(0.75) }],
])('an arc measured on site is completed from its %s', (_name, measured) => {
  const whole = ArcMathUtil.calcArc5(1800, 1.5);
  const found = ElevationArcUtil.complete(measured, whole.arcLength)!;
  for (const key of ['arcLength', 'chordHeight', 'chordLength', 'radius', 'angle'] as const)
    expect(found[key]).toBeCloseTo(whole[key], 4);
});

test('no arc is made of nonsense', () => {
  expect(ElevationArcUtil.complete({ chordHeight: 100 }, 2000)).toBeNull();
  // A chord as long as the arc, 2000 for both, leaves no bend at all.
  expect(ElevationArcUtil.complete({ chordLength: 2000 }, 2000)).toBeNull();
});

// For a width of 3000: 3000 / 2π is 477.5, the semicircle 3000 / π is 954.9, and a radius of 1500
// spans 2 radians, which gives 1500 × (1 − cos 1) = 689.5.
test.each([
  ['a flat frame is offered a bulge of its width by 2π', 0, 0, 477.5],
  ['a bulge is a semicircle at most', 1200, 0, 954.9],
  ['with a given radius the bulge follows', 0, 1500, 689.5],
])('%s', (_name, height, radius, offered) => {
  const arcInfo = height ? ArcMathUtil.calcArc2(2000, height) : null;
  const arc = ElevationArcUtil.offer({ arcInfo, width: 3000 } as PartFrameData, radius);
  expect([arc.chordHeight, arc.arcLength]).toEqual([expect.closeTo(offered, 1), expect.closeTo(3000, 3)]);
});

// A radius other than 0 takes precedence over the height: chord 3000 with radius 1500 is a
// semicircle of 1500π = 4712.4, whatever the 5 says. Without a radius the height may reach half
// the chord.
test.each([
  [2000, 1000, 0, 3141.6],
  [2000, 1000.1, 0, '弧高不能超过半径'],
  [3000, 5, 1500, 4712.4],
  [3000.1, 5, 1500, '弦长不能超过直径'],
  [2000, 0, 0, '弧高不能为0'],
  [2000, NaN, 0, '请输入数字'],
  [-2000, 100, 0, '请输入正确的数字'],
])('a chord of %d and a height of %d, radius %d', (chord, height, radius, result) => {
  const arc = ElevationArcUtil.fromChord(chord, height, radius);
  if (typeof result === 'string') expect(arc).toBe(result);
  else expect((arc as { arcLength: number }).arcLength).toBeCloseTo(result, 1);
});
