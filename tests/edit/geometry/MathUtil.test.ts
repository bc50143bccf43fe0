/*
 * Checks rounding comparisons, ranges, angle reduction and the arc calculations. The numeric cases
 * sit on the borders where rounding decides. The arc cases feed measures of one arc back through
 * the other calculations, or rebuild the inputs from radius and angle, so they need no table of
 * expected arcs.
 */
import { expect, test } from 'vitest';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { MathUtil } from '@edit/geometry/MathUtil';

test('numbers within two digits', () => {
  // At two digits 1.004 becomes 1 and 1.006 becomes 1.01. Without digits the difference of 0.004
  // counts.
  expect([MathUtil.equal(1.004, 1, 2), MathUtil.equal(1.006, 1, 2), MathUtil.equal(1.004, 1)]).toEqual([
    true,
    false,
    false,
  ]);
  // Halves round toward positive infinity, so the sides of zero differ.
  expect([MathUtil.isZero(-0.005, 2), MathUtil.isZero(0.005, 2)]).toEqual([true, false]);
  // 1.005 is stored slightly below its written value, so it rounds down to 1.
  expect([MathUtil.float(-2.5, 0), MathUtil.float(2.5, 0), MathUtil.float(1.005, 2)]).toEqual([-2, 3, 1]);
  // Zero gives -1 unless the second argument is true. 0.004 is zero at two digits and then gives
  // 0.
  expect([MathUtil.normal(0), MathUtil.normal(0.004, true, 2), MathUtil.normal(-3)]).toEqual([-1, 0, -1]);
});

// The bounds may come in either order and belong to the range. Digits of -1 compare exactly, so
// 10.004 is beyond 10 there but not at two digits.
test.each([
  [5, 10, 0, -1, true],
  [10.004, 0, 10, 2, true],
  [10.004, 0, 10, -1, false],
  [3, 3, 3, -1, true],
  [4, 3, 3, -1, false],
])('%d between %d and %d at %d digits: %s', (x, a, b, digits, expected) => {
  expect(MathUtil.between(x, a, b, digits)).toBe(expected);
});

test('angles are reduced into one turn', () => {
  expect([MathUtil.moduloAngle(-90), MathUtil.moduloAngle(720)]).toEqual([270, 0]);
  // Adding a full turn to -1e-17 rounds to exactly that turn, which has to come out as 0 to stay
  // within one turn.
  expect([MathUtil.moduloAngle(-1e-17, true), MathUtil.moduloAngle(-1e-17)]).toEqual([0, 0]);
  expect(MathUtil.moduloPI(-Math.PI / 4)).toBeCloseTo((3 * Math.PI) / 4, 12);
});

test('every pair of measures gives the same arc', () => {
  const { arcLength, chordHeight, chordLength, radius, angle } = ArcMathUtil.calcArc2(1500, 200);
  for (const arc of [
    ArcMathUtil.calcArc1(arcLength, chordHeight),
    ArcMathUtil.calcArc3(arcLength, radius),
    ArcMathUtil.calcArc4(chordLength, radius),
    ArcMathUtil.calcArc5(chordLength, angle),
  ])
    for (const [name, value] of Object.entries({ arcLength, chordHeight, chordLength, radius, angle }))
      expect(arc[name as keyof typeof arc], name).toBeCloseTo(value, 4);
});

test.each([
  ['semicircle', 500 * Math.PI, 500],
  ['very flat', 8000, 1],
])('a %s is found from length and height', (_arc, length, height) => {
  const arc = ArcMathUtil.calcArc1(length, height);
  // Length is radius times angle, and height is radius times 1 - cos(angle / 2). The flat arc has
  // a radius near 8,000,000 and an angle near 0.001, where small errors in the angle weigh
  // heavily.
  expect(arc.radius * arc.angle).toBeCloseTo(length, 4);
  expect(arc.radius * (1 - Math.cos(arc.angle / 2))).toBeCloseTo(height, 4);
});

test('an arc higher than a semicircle ends the search', () => {
  // Bent to a semicircle, a length of 100 rises only 100 / PI, about 31.8. A height of 90 is out
  // of reach, so the angle stops at PI.
  expect(ArcMathUtil.calcArc1(100, 90).angle).toBeCloseTo(Math.PI, 6);
});
