/*
 * Checks the calculations behind the rulers on bare numbers, without a plan or a stage. The cases
 * follow a ruler from its size and text, through the lines and the angle it is drawn with, to the
 * places of labels and handle heights that would get in each other's way. The last one measures
 * the gaps between a design and its opening.
 */
import { EdgeSpan, PLAN_RULER } from '@edit/views/rulers/EdgeSpan';
import { OutlineRulers } from '@edit/views/rulers/OutlineRulers';
import { readableAngle, rulerShape } from '@edit/views/rulers/RulerShape';
import { placeHeights } from '@edit/views/rulers/placeHeights';
import { spreadLabels } from '@edit/views/rulers/spreadLabels';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { describe, expect, test } from 'vitest';

describe('EdgeSpan', () => {
  test.each([
    [1199.994, '1200'],
    [1199.5, '1199.5'],
    [1200.004, '1200'],
    [0, '0'],
  ])('%d mm reads %s', (length, text) => {
    // The ends differ by 9 in y as well, which must not count: the size is taken along x, so a
    // length of 0 reads 0. 1199.994 has to read 1200, while the half in 1199.5 stays.
    const ends = [
      { x: 50, y: 0 },
      { x: 50 + length, y: 9 },
    ] as const;
    expect(new EdgeSpan(...ends, 'x', 0).getSize()).toBe(text);
    expect(new EdgeSpan(...ends, 'x', 0, { type: PLAN_RULER }).getSize()).toBe(`外尺${text}`);
  });

  test('a typed size moves the end, or the start when the end has to stay', () => {
    const [p, q, r, s] = [0, 600, 1500, 2000].map((y) => ({ x: 7, y }));
    const beside = { next: s, previous: p };
    // b is the point that a typed size moves, between its neighbours a and c: the end at 1500, or
    // with prev the start at 600. Without a next point, c is NaN.
    expect(new EdgeSpan(q!, r!, 'y', -160, beside)).toMatchObject({ a: 600, b: 1500, c: 2000 });
    expect(new EdgeSpan(q!, r!, 'y', -160, { ...beside, prev: true })).toMatchObject({ a: 0, b: 600, c: 1500 });
    expect(new EdgeSpan(q!, r!, 'y', -160, { previous: p }).c).toBeNaN();
  });
});

test('the extension lines of widths stand above their line, those of heights left of it', () => {
  const { feet, ends, tips } = rulerShape(new Vector2D(0, 100, 900, 100), -1, 0, 160);
  // Half of the 160 lies between the foot and the line, the other half beyond it: 100, then 100 -
  // 80 = 20, then 20 - 80 = -60.
  expect([feet, ends, tips].map(([start]) => Math.round(start.y))).toEqual([100, 20, -60]);
  // The offset of -30 moves the foot from 50 to 20 before the same two steps of 80 follow.
  const height = rulerShape(new Vector2D(50, 0, 50, 900), 1, -30, 160);
  expect([height.feet, height.ends, height.tips].map(([start]) => Math.round(start.x))).toEqual([20, -60, -140]);
});

test.each([
  ['left to right', 0, 0],
  ['right to left', 180, 0],
  ['down', 90, 90],
  ['up', -90, 270],
  ['up to the left', -135, 45],
])('a label along a line that runs %s is never upside down', (_way, degrees, angle) => {
  // A line that would turn its text over gets half a turn more: -135 becomes 45. Up stays as it
  // is, since 270 is the same direction as -90.
  expect(readableAngle((degrees * Math.PI) / 180)).toBe(angle);
});

describe('spreadLabels', () => {
  const spread = (...labels: [middle: number, width: number][]) =>
    spreadLabels(labels.map(([middle, width]) => ({ middle, width })));

  // Labels in each other's way are set side by side round their common middle: 100 and 130 have
  // theirs at 115 and, 50 wide, go to 90 and 140. If that pushes one against a third, the group
  // grows: 0, 10 and 50 share the middle 20 and end at -20, 20 and 60.
  test.each([
    [
      'room for all',
      [
        [100, 50],
        [200, 50],
      ],
      [100, 200],
    ],
    [
      'two in the way of each other',
      [
        [100, 50],
        [130, 50],
        [400, 50],
      ],
      [90, 140, 400],
    ],
    [
      'one pushed against a third',
      [
        [0, 40],
        [10, 40],
        [50, 40],
      ],
      [-20, 20, 60],
    ],
    ['none', [], []],
  ] as [string, [number, number][], number[]][])('%s', (_case, labels, places) => {
    expect(spread(...labels)).toEqual(places);
  });
});

describe('placeHeights', () => {
  // Writes side and band as one number: the sign is the side, and the 1 added keeps it readable
  // for band 0. So -1 is the first band on the left and 2 the second on the right.
  const place = (...heights: [x: number, direct: -1 | 1][]) =>
    placeHeights(
      heights.map(([x, direct]) => ({ x, direct, top: 600, bottom: 1200, lines: 1 })),
      0,
      2000,
    ).map(({ direct, band }) => direct * (band + 1));

  // At 60 there is no room towards the frame's side at 0, so both heights go right, one band
  // behind the other. Of the two beside a mullion, the one at 1040 turns right and leaves the left
  // to 960.
  test.each([
    [
      'room on both sides',
      [
        [800, -1],
        [800, 1],
      ],
      [-1, 1],
    ],
    [
      'a handle near the frame',
      [
        [60, -1],
        [60, 1],
      ],
      [1, 2],
    ],
    [
      'handles on both sides of a mullion',
      [
        [960, -1],
        [1040, -1],
      ],
      [-1, 1],
    ],
  ] as [string, [number, -1 | 1][], number[]][])('%s', (_case, heights, places) => {
    expect(place(...heights)).toEqual(places);
  });
});

test('a design that has left the measured opening is measured to its other side', () => {
  const opening = new Rectangle(0, 0, 2000, 1500);
  const gaps = (design: Rectangle) =>
    Object.entries(OutlineRulers.gaps(design, opening)).map(([side, { length }]) => `${side}${length}`);
  // The first design reaches from 100 to 1900. The second ends at 1700, which leaves 300 on the
  // right and no gap on the left, where it sticks out. The third starts at 2100, 100 beyond the
  // opening's right side.
  expect(gaps(new Rectangle(100, 50, 1800, 1300))).toEqual(['L100', 'R100', 'T50', 'B150']);
  expect(gaps(new Rectangle(-100, 50, 1800, 1300))).toEqual(['R300', 'T50', 'B150']);
  expect(gaps(new Rectangle(2100, 50, 1800, 1300))).toEqual(['L100', 'T50', 'B150']);
});
