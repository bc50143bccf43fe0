/*
 * Bends a straight frame of 1000 into a quarter circle, either way, and checks where points on and
 * beside its face end up.
 */
import { PlanformBand } from '@edit/planview/PlanformBand';
import { expect, test } from 'vitest';

const arc = { arcLength: 0, chordHeight: 0, chordLength: 0, radius: 0, angle: Math.PI / 2 };
/**
 * A chord of 1000 under 90° has the radius 1000 / √2 ≈ 707.1, and its centre lies 500 from the
 * chord, so the arc rises about 207.1.
 */
const rise = 1000 / Math.SQRT2 - 500;

test.each([
  ['outward', 1, -rise],
  ['into the room', -1, rise],
])('a frame that bulges %s keeps its ends, and its faces their distance', (_way, reverse, top) => {
  const band = new PlanformBand(1000, { ...arc, reverse });
  const places = [0, 500, 1000].map((x) => band.place({ x, y: 0 }));
  const expected = [
    { x: 0, y: 0 },
    { x: 500, y: top },
    { x: 1000, y: 0 },
  ];
  for (const [i, { x, y }] of expected.entries()) {
    expect(places[i]!.x).toBeCloseTo(x, 6);
    expect(places[i]!.y).toBeCloseTo(y, 6);
  }
  expect(band.place({ x: 500, y: -200 }).y).toBeCloseTo(top - 200, 6);
});

test('a stored arc without an angle is a straight frame', () => {
  const band = new PlanformBand(1000, { ...arc, angle: 0 });
  expect(band.place({ x: 300, y: -100 })).toEqual({ x: 300, y: -100 });
  expect(band.directionAt(300)).toBe(0);
});
