/*
 * Checks arcs, circles and ellipses on the plane: how they are built, moved, measured, sampled and
 * crossed with lines and each other. Points are rounded to three decimals before they are
 * compared, while angles and lengths are compared with a tolerance. Many cases use a quarter arc
 * of radius 10 around the origin, so expected points can be worked out from 6-8-10 triangles.
 */
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Circle2D } from '@edit/geometry/plane/Circle2D';
import { Circle2DUtil } from '@edit/geometry/plane/Circle2DUtil';
import { Ellipse2D } from '@edit/geometry/plane/Ellipse2D';
import { Ellipse2DUtil } from '@edit/geometry/plane/Ellipse2DUtil';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { describe, expect, test } from 'vitest';

const { PI } = Math;
const p = (x: number, y: number): Point => new Point(x, y);
/**
 * Adding 0 turns -0 into 0, which toEqual would otherwise tell apart. Null passes through, so the
 * absence of crossings can be compared as well.
 */
const rounded = (points: Point[] | null): number[][] | null =>
  points && points.map(({ x, y }) => [Math.round(x * 1000) / 1000 + 0, Math.round(y * 1000) / 1000 + 0]);

describe('arcs', () => {
  // The same three points give two arcs, and the flag picks one. The end angle is not reduced to
  // one turn: -1.5 PI from 0 keeps the long way round, 1.5 PI * 10 = 15 PI.
  test.each([
    ['clockwise', true, -1.5 * PI, 15 * PI],
    ['counter-clockwise', false, PI / 2, 5 * PI],
  ])('%s from three points', (_sense, clockwise, radianEnd, length) => {
    const arc = new Arc2D(p(10, 0), p(0, 10), p(0, 0), clockwise);
    expect(arc.radianEnd).toBeCloseTo(radianEnd, 12);
    expect(Arc2DUtil.Length(arc)).toBeCloseTo(length, 9);
  });

  test('an end off the radius moves onto the circle, one too far off is refused', () => {
    // An end 0.5 off a radius of 10 is drawn onto the circle, while 1 off is an error.
    expect(rounded([new Arc2D(p(10, 0), p(0, 10.5), p(0, 0)).end])).toEqual([[0, 10]]);
    expect(() => new Arc2D(p(10, 0), p(0, 11), p(0, 0))).toThrow('距离不相等');
    expect(() => new Arc2D(p(0, 0), p(0, 11), p(0, 0))).toThrow('距离不相等');
    expect(() => new (Arc2D as any)(p(0, 0), 5, p(0, 0))).toThrow('圆弧参数不合法');
    // Three equal points are allowed and make an arc of radius 0 that yields no points.
    const point = new Arc2D(p(3, 3), p(3, 3), p(3, 3));
    expect([point.r, Arc2DUtil.Length(point), Arc2DUtil.points(point)]).toEqual([0, 0, []]);
  });

  test('ends that differ by rounding make an arc without length, not a full turn', () => {
    for (const clockwise of [true, false]) {
      // One of the two tiny offsets lies just behind the start in either sense. Taken literally,
      // it would give nearly a full turn, about 3141.6 long.
      for (const y of [1e-11, -1e-11]) {
        expect(Arc2DUtil.Length(new Arc2D(p(500, 0), p(500, y), p(0, 0), clockwise))).toBeLessThan(1e-6);
      }
    }
  });

  test('angles and radius can be written, and the ends follow', () => {
    const arc = new Arc2D(10, 0, 0, 0, -PI / 2);
    expect(arc.radianEnd).toBeCloseTo(-PI / 2, 12);
    // The centre and both angles stay, so the two ends move outward along their directions.
    arc.rnum = 20;
    expect(rounded([arc.start, arc.end])).toEqual([
      [20, 0],
      [0, -20],
    ]);
    arc.radianEnd = PI;
    expect(rounded([arc.end])).toEqual([[-20, 0]]);
    // The copy has its own centre: moving it by 5 leaves the arc it came from at the origin.
    const copy = arc.clone();
    Geom2DUtil.move(copy, 5, 5);
    expect([copy.r, ...rounded([copy.start, copy.center, arc.center])!]).toEqual([20, [25, 5], [5, 5], [0, 0]]);
  });

  // The quarter runs from (10, 0) to (0, 10), and the falling arc is its mirror image below the x
  // axis. Points outside the sweep go to the nearer end. The centre is equally far from the whole
  // arc and gets the middle, 10 * cos 45° = 7.071.
  const quarter = new Arc2D(10, 0, 0, 0, PI / 2, false);
  const falling = new Arc2D(10, 0, 0, 0, -PI / 2, true);
  test.each([
    ['before the start', quarter, p(20, -1), [10, 0]],
    ['past the end', quarter, p(-1, 20), [0, 10]],
    ['beside it', quarter, p(10, 10), [7.071, 7.071]],
    ['its centre', quarter, p(0, 0), [7.071, 7.071]],
    ['past the end, clockwise', falling, p(-1, -20), [0, -10]],
    ['before the start, clockwise', falling, p(20, 1), [10, 0]],
    ['beside it, clockwise', falling, p(10, -10), [7.071, -7.071]],
  ])('nearest to a point %s', (_place, arc, point, nearest) => {
    expect(rounded([Arc2DUtil.nearest(arc, point)])).toEqual([nearest]);
  });

  test('a point within 2 mm of the circle lies on the arc, in its directions only', () => {
    // 1.9 off the circle is accepted and exactly 2 is not. The third point is on the circle, but
    // its direction is outside the quarter.
    expect([p(0, 11.9), p(0, 12), p(7.071, -7.071)].map((at) => Arc2DUtil.nexusPoint(quarter, at))).toEqual([
      true,
      false,
      false,
    ]);
    // The left end of an arched head: its direction is PI or, by rounding, -PI.
    const head = new Arc2D(p(0, 50), p(100, 50), p(50, 50), false);
    expect(Arc2DUtil.__between(head, p(0, 50 - 1e-12))).toBe(true);
    expect(Arc2DUtil.__between(head, p(0, 50 + 1e-12))).toBe(true);
    // This point is on the circle too, on the half the arc leaves out.
    expect(Arc2DUtil.__between(head, p(50, 100))).toBe(false);
  });

  test('crossings keep to the arc and to the segment', () => {
    expect(rounded(Arc2DUtil.intersectLine(quarter, new Line2D(0, 6)))).toEqual([[8, 6]]);
    // The level y = 6 meets the quarter at x = 8. A vector ending at 7 stops short of it, and one
    // ending at 8 just touches and counts.
    expect(Arc2DUtil.intersectVector(quarter, new Vector2D(0, 6, 7, 6))).toBeNull();
    expect(rounded(Arc2DUtil.intersectVector(quarter, new Vector2D(0, 6, 8, 6)))).toEqual([[8, 6]]);
    // The full circles meet at (6, 8) and (6, -8). The first arc holds only the former and the
    // second only the latter, so they share no point.
    expect(rounded(Arc2DUtil.intersect(quarter, new Arc2D(10, 12, 0, PI, PI * 1.5, false)))).toBeNull();
    expect(Arc2DUtil.evalX(quarter, 6)![0]).toBeCloseTo(8, 12);
    expect(Arc2DUtil.evalY(quarter, -6)).toBeNull();
  });

  test('sampled by length', () => {
    // The arc is 300 long. A step longer than that, or a step of 0, still gives the two ends.
    const arc = new Arc2D(100, 0, 0, 0, 3, false);
    expect(Arc2DUtil.points(arc, 150)).toHaveLength(2);
    expect(rounded(Arc2DUtil.points(arc, 500))).toEqual(rounded([arc.start, arc.end]));
    expect(Arc2DUtil.points(arc, 0)).toHaveLength(2);
    // At 3e9 long, sampling at a fixed step would never finish in useful time, so the number of
    // points has to be limited.
    const damaged = new Arc2D(1e9, 0, 0, 0, 3, false);
    expect(Arc2DUtil.points(damaged).length, 'as many as are drawn in a moment').toBeLessThan(3000);
  });
});

describe('circles and ellipses', () => {
  // The codes are -1 apart, 0 touching from outside, 1 crossing, 2 touching from inside, 3 the
  // same circle, 4 the second within the first, 5 the first within the second. For instance 5 + 3
  // = 8 touches outside and 5 - 3 = 2 inside.
  test.each([
    [5, 3, 8, 0],
    [5, 3, 9, -1],
    [5, 3, 5, 1],
    [5, 3, 2, 2],
    [5, 3, 1, 4],
    [3, 5, 1, 5],
    [5, 5, 0, 3],
  ])('radii %d and %d, %d apart', (r1, r2, distance, nexus) => {
    expect(Circle2DUtil.nexus(new Circle2D(r1, 0, 0), new Circle2D(r2, distance, 0))).toBe(nexus);
  });

  test('the arcs of a basket arch touch, but are not one circle, at any tolerance', () => {
    // 1000 - 600 equals the distance of 400, so they touch from inside.
    expect(Circle2DUtil.nexus(new Circle2D(1000, 0, 0), new Circle2D(600, 400, 0), 0)).toBe(2);
  });

  test('crossings of circles and of lines', () => {
    const five = new Circle2D(5, 0, 0);
    expect(rounded(Circle2DUtil.intersect(five, new Circle2D(5, 8, 0)))).toEqual([
      [4, 3],
      [4, -3],
    ]);
    expect(rounded(Circle2DUtil.intersect(five, new Circle2D(3, 8, 0)))).toEqual([[5, 0]]);
    // Equal circles share endless points, so the answer is null, the same as for circles that are
    // apart.
    expect(Circle2DUtil.intersect(five, five)).toBeNull();
    expect(Circle2DUtil.intersect(five, new Circle2D(5, 11, 0))).toBeNull();
    expect([3, 5, 6].map((y) => Ellipse2DUtil.evalX(five, y))).toEqual([[4, -4], [0], []]);
    // Nearly upright, far out: the line counts as it runs, not as an upright one.
    const [low] = Ellipse2DUtil.intersectLine(new Circle2D(500, 9000, 9000), new Vector2D(9000, 0, 9000.4, 100), 0);
    // The circle spans y 8500 to 9500, where the line has already drifted at least 34 sideways.
    // Taken as upright it would miss this x by that much.
    expect(low!.x).toBeCloseTo(9000 + low!.y * 0.004, 6);
  });

  test('a turned ellipse', () => {
    // The first two points are the ends of the half axes and must be at right angles seen from the
    // third: 3 * -4 + 4 * 3 = 0. With (-4, 4) the product is 4, which is refused.
    const ellipse = new Ellipse2D(p(3, 4), p(-4, 3), p(0, 0));
    expect(rounded(Ellipse2DUtil.intersectSegment(ellipse, p(0, 0), p(6, 8)))).toEqual([[3, 4]]);
    expect(() => new Ellipse2D(p(3, 4), p(-4, 4), p(0, 0))).toThrow('OA与OB不垂直');
    Geom2DUtil.rotate(ellipse, 1, p(70, 90));
    expect(ellipse.a).toBeCloseTo(5, 9);
    const long = new Ellipse2D(4, 2, 1, 1, PI / 2);
    // The angle is a direction on the plane, not one from the ellipse's own axis: PI / 2 finds the
    // end of the long axis, which has been turned upright.
    expect(rounded([Ellipse2DUtil.point(long, PI / 2), Ellipse2DUtil.point(long, 0)])).toEqual([
      [1, 5],
      [3, 1],
    ]);
    expect(Ellipse2DUtil.bounds(long).height).toBeCloseTo(8, 12);
    expect(Ellipse2DUtil.perimeter(new Circle2D())).toBeCloseTo(2 * PI, 12);
    expect(Ellipse2DUtil.perimeter(new Ellipse2D(2, 1))).toBeCloseTo(9.68845, 4);
  });
});
