/*
 * Checks the polygon operations on rings by the areas they leave. Plain number lists become input
 * points, the engine returns rings with upper-case X and Y, and a signed area sum tells outlines
 * from holes. compute accepts rings of either orientation, whereas polyEdit and complex take the
 * orientation as meaning.
 */
import {
  changePath,
  complex,
  compute,
  isClockwise,
  joinAll,
  numberToPoints,
  polyEdit,
} from '@edit/geometry/lib/tooler';
import type { EngineRing, InputPoint } from '@edit/geometry/lib/tooler';
import { describe, expect, test } from 'vitest';

/**
 * The corners run so that the signed area is positive, which is clockwise on a canvas with y
 * pointing down.
 */
const box = (x: number, y: number, size: number): InputPoint[] =>
  numberToPoints([[x, y, x + size, y, x + size, y + size, x, y + size]])[0]!;
/** Holes count negative. */
const areas = (rings: EngineRing[]): number[] =>
  rings.map((ring) =>
    ring.reduce((sum, p, i) => {
      // The index wraps, so the last point pairs with the first and closes the ring.
      const next = ring[(i + 1) % ring.length]!;
      return sum + (p.X * next.Y - next.X * p.Y) / 2;
    }, 0),
  );
const turned = (ring: InputPoint[]): InputPoint[] => ring.toReversed();

describe('rings of any orientation', () => {
  // The rows show the operations: 0 keeps what is common, 1 joins, 2 cuts the second from the
  // first. The overlapping boxes give 100 + 100 - 25 = 175.
  test.each([
    ['two that overlap, run against each other', [box(0, 0, 10), turned(box(5, 5, 10))], [[]], 1, [175]],
    ['two side by side', [box(0, 0, 10), box(10, 0, 10)], null, 1, [200]],
    ['two that touch at a corner', [box(0, 0, 10), box(10, 10, 10)], [[]], 1, [200]],
    ['a hole cut out', [box(0, 0, 10)], [turned(box(2, 2, 4))], 2, [100, -16]],
    ['nothing in common', [box(0, 0, 10)], [box(50, 0, 10)], 0, []],
    ['no subject', [], [box(0, 0, 10)], 1, []],
    ['a ring without area', [numberToPoints([[0, 0, 10, 10]])[0]!], [[]], 1, []],
  ] as const)('%s', (_case, a, b, operation, expected) => {
    // Only the sum is compared, so the order and number of rings stay open. A hole lowers it: 100
    // - 16 = 84.
    const total = areas(compute(a, b, operation)).reduce((sum, area) => sum + area, 0);
    expect(total).toBeCloseTo(
      expected.reduce((sum: number, area) => sum + area, 0),
      6,
    );
  });

  test('the outline of the main frame comes first, also off the grid', () => {
    const main = box(100.00049, 100.00049, 50);
    // The other boxes come before or after the main one on the plane and have an area of 100 each,
    // so 2500 in first place can only be the main frame.
    for (const others of [[box(0, 0, 10)], [box(300, 300, 10), box(0, 0, 10)]]) {
      expect(areas(compute([main, ...others], [[]], 1))[0]).toBeCloseTo(2500, 0);
    }
  });

  test('the outline has no needless points', () => {
    expect(joinAll([box(0, 0, 10), box(10, 0, 10)])).toHaveLength(1);
    // The ends of the shared edge lie on straight sides of the 20 by 10 result and must vanish,
    // leaving four corners.
    expect(joinAll([box(0, 0, 10), box(10, 0, 10)])[0]).toHaveLength(4);
    expect(joinAll([])).toEqual([]);
  });
});

test('where no ring is turned, one that runs the other way is a hole', () => {
  // The boxes join to 15 by 10, which is 150. The reversed one stays a hole of 4 instead of
  // melting into the wall.
  const wall = [box(0, 0, 10), box(5, 0, 10), turned(box(2, 2, 2))];
  expect(areas(polyEdit(wall, [], 1))).toEqual([150, -4]);
  expect(areas(complex([box(0, 0, 10), box(5, 0, 10)], [box(2, 2, 2)], 2))).toEqual([150, -4]);
});

test('a single ring, a broken coordinate', () => {
  const [ring] = changePath([
    { x: NaN, y: 4 },
    { x: 3, y: 0 },
    { x: 9, y: 9 },
  ])!;
  expect(ring).toHaveLength(3);
  // A coordinate that is NaN becomes 0, and the point itself is kept so the ring still has three.
  expect(ring).toContainEqual({ X: 0, Y: 4 });
  expect(isClockwise(ring!)).toBe(true);
  expect(changePath(null)).toBeNull();
});
