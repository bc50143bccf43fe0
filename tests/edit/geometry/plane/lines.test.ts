/*
 * Checks infinite lines, segments between two points, and vectors, which are segments that also
 * act as lines. Lines are judged by their coefficients A, B and C, vectors by their ends, length
 * and angle. Several cases rerun a relation at many positions or with the arguments swapped, since
 * the answer must not depend on rounding or order. Lines without length or direction have defined
 * results too.
 */
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Matrix } from '@edit/geometry/plane/Matrix';
import { Point } from '@edit/geometry/plane/Point';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { Vector2DUtil } from '@edit/geometry/plane/Vector2DUtil';
import { describe, expect, test } from 'vitest';

const p = (x: number, y: number): Point => new Point(x, y);
/**
 * Without arguments a line is the x axis, which the segment cases below rely on.
 */
const X_AXIS = new Line2D();

describe('lines', () => {
  // Points on a line satisfy A * x + B * y + C = 0. The point (1, 3) with slope 2 gives 2 * 1 - 3
  // + 1 = 0. For upright lines the sign of A decides between -PI / 2 and PI / 2.
  test.each([
    ['two points', new Line2D(p(0, 0), p(10, 0)), [0, 10, 0], 0],
    ['point and slope', new Line2D(p(1, 3), 2), [2, -1, 1], Math.atan(2)],
    ['point, upright', new Line2D(p(4, 3), Infinity), [1, 0, -4], -Math.PI / 2],
    ['slope and intercept', new Line2D(2, 3), [2, -1, 3], Math.atan(2)],
    ['upright by intercept', new Line2D(Infinity, 4), [-1, 0, 4], Math.PI / 2],
    ['nothing at all', new Line2D(0, 0, 0), [0, 0, 0], 0],
  ])('built from %s', (_form, line, coefficients, angle) => {
    expect([line.A, line.B, line.C]).toEqual(coefficients);
    expect(line.angle).toBeCloseTo(angle, 12);
  });

  test('misuse is refused and leaves the line as it was', () => {
    // With A and B both 0, a C of 5 leaves an equation no point can meet. All three at 0 is
    // accepted as the empty line.
    expect(() => new Line2D(0, 0, 5)).toThrow('参数有误');
    expect(() => new (Vector2D as any)(1, 2, 3, 4, 5)).toThrow('0,1,2,3,4');
    const line = new Line2D(0, 2, 6);
    // Clearing B here would leave 0, 0, 6. The write fails before anything changes, as the text
    // below shows.
    expect(() => (line.B = 0)).toThrow('参数有误');
    expect(String(line)).toBe('[0,2,6]');
  });

  test('a transform moves the line together with its points, stretched ones included', () => {
    const matrix = new Matrix(2, 0.5, -1, 3, 40, -7);
    const line = new Line2D(3, -2, 11);
    // The points have to be taken first, because transform changes the line in place. The matrix
    // shears and stretches unevenly, so turning the direction alone would not be enough.
    const [a, b] = Line2DUtil.list2p(line).map((point) => matrix.apply(point));
    line.transform(matrix);
    expect(Line2DUtil.distance(line, a!)).toBeCloseTo(0, 9);
    expect(Line2DUtil.distance(line, b!)).toBeCloseTo(0, 9);
  });

  // The two upright vectors cover the same line, and only their direction flips the sign. Without
  // length the distance is 0 rather than a division by zero.
  test.each([
    ['level', new Vector2D(0, 0, 10, 0), p(5, 3), 3],
    ['pointing down', new Vector2D(0, 0, 0, 10), p(2, 5), 2],
    ['pointing up', new Vector2D(0, 10, 0, 0), p(2, 5), -2],
    ['of no length', new Vector2D(1, 1, 1, 1), p(2, 5), 0],
  ])('signed distance from a line %s', (_line, line, point, distance) => {
    expect(Line2DUtil.distance(line, point, true)).toBeCloseTo(distance, 12);
  });

  // 0 means one line, -1 parallel and 1 crossing, judged at the given digits: -4 and -4.004 are
  // one line at two digits. The corner at no digits may pass as parallel, but never as one line.
  test.each([
    ['nearly one line', new Line2D(2, 3), new Line2D(2, 3.01), 2, 0],
    ['parallel through the origin', new Line2D(2, 0), new Line2D(2, 5), -1, -1],
    ['upright, nearly one', new Line2D(1, 0, -4), new Line2D(1, 0, -4.004), 2, 0],
    ['crossing', new Line2D(1, 0), new Line2D(-1, 2), -1, 1],
    // At this height, intercepts 20 mm apart are nearly equal by ratio.
    ['20 mm apart, far from the origin', new Line2D(0, 5000), new Line2D(0, 5020), 2, -1],
    ['a corner of 20 degrees at no digits', new Vector2D(0, 0, 900, 0), new Vector2D(900, 0, 1800, 330), 0, -1],
    ['halves of a steep bar, a thousandth off', new Vector2D(0, 0, 3, 900), new Vector2D(3.001, 900, 6, 1800), 2, 0],
  ])('two lines: %s', (_case, l1, l2, digits, nexus) => {
    expect(Line2DUtil.nexus(l1, l2, digits)).toBe(nexus);
    expect(Line2DUtil.nexus(l2, l1, digits)).toBe(nexus);
  });

  test('a line and a segment', () => {
    // 1 also covers an end that only touches, and 0 means the segment lies in the line. The last
    // segment would meet the axis only if it were extended to x = -3.
    const ends: [Point, Point, number][] = [
      [p(0, -1), p(0, 1), 1],
      [p(0, 0), p(5, 0), 0],
      [p(0, 0), p(0, 5), 1],
      [p(0, 1), p(3, 2), -1],
    ];
    for (const [a, b, nexus] of ends) expect(Line2DUtil.nexusSegment(X_AXIS, a, b)).toBe(nexus);
    expect(Line2DUtil.intersectSegment(X_AXIS, p(4, -2), p(4, 6))).toEqual(p(4, 0));
    expect(Line2DUtil.intersectSegment(X_AXIS, p(4, 2), p(4, 6))).toBeNull();
  });

  test('points of a line within a rectangle', () => {
    const rect = { x: 0, y: 0, left: 0, right: 10, top: 0, bottom: 4 };
    expect(Line2DUtil.list2p(new Line2D(0, 2), rect)).toEqual([p(0, 2), p(10, 2)]);
    // Each border is checked by itself, so a line through a corner lists that corner twice.
    // Callers cannot take the number of points as the number of crossings.
    expect(Line2DUtil.list2p(new Line2D(1, 0), rect)).toEqual([p(0, 0), p(0, 0), p(4, 4)]);
    expect(Line2DUtil.list2p(new Line2D(0, 9), rect)).toEqual([]);
  });
});

describe('segments', () => {
  // Overlapping segments have no single crossing point and give null, just like segments that
  // never meet.
  test.each([
    ['a touching end', p(5, -5), p(5, 5), p(5, 0)],
    ['ends short of it', p(5, 1), p(5, 5), null],
    ['overlaps', p(5, 0), p(15, 0), null],
  ])('crossing, other segment %s', (_case, q1, q2, hit) => {
    expect(Segment2DUtil.intersect(p(0, 0), p(10, 0), q1, q2)).toEqual(hit);
  });

  test('slanted segments that share an end meet there, whatever the rounding', () => {
    for (let i = 1; i < 200; i++) {
      const corner = p(i * 97.31, i * 13.77);
      // The computed crossing can fall a hair beyond the shared end and must still count. A null
      // would fail the comparison below.
      const hit = Segment2DUtil.intersect(p(i / 3, 7), corner, corner, p(i, 9000 / i));
      expect(hit && Point.distance(hit, corner)).toBeLessThan(1e-8);
    }
  });

  test('side, contact and foot', () => {
    // The side refers to the endless line, so (2, 0) beyond the end still gives 0.
    const sides = [p(0, -1), p(0, 1), p(2, 0)].map((point) => Segment2DUtil.side(p(0, 0), p(1, 0), point));
    expect(sides).toEqual([1, -1, 0]);
    // A shared end counts as contact only when the last argument is true.
    expect(Segment2DUtil.nexus(p(0, 0), p(5, 5), p(5, 5), p(9, 0))).toBe(false);
    expect(Segment2DUtil.nexus(p(0, 0), p(5, 5), p(5, 5), p(9, 0), true)).toBe(true);
    expect(Segment2DUtil.nearest(p(0, 0), p(10, 0), p(15, 3))).toEqual(p(10, 0));
    // With false the foot may lie beyond the end; otherwise it is held at (10, 0).
    expect(Segment2DUtil.nearest(p(0, 0), p(10, 0), p(15, 3), false)).toEqual(p(15, 0));
    expect(Segment2DUtil.nexusPoint(p(3, 3), p(3, 3), p(3, 3))).toBe(true);
    expect(Segment2DUtil.nexusPoint(p(3, 3), p(3, 3), p(4, 3))).toBe(false);
  });
});

describe('vectors', () => {
  test('writes keep what the other ends say', () => {
    // Built from start, length and angle. Writing length or angle keeps the start and moves the
    // end, while writing the start keeps the end: from (10, 0) to (10, 18) is 18.
    const v = new Vector2D(p(10, 10), 5, 0);
    v.length = 8;
    expect(v.end).toEqual(p(18, 10));
    v.angle = Math.PI / 2;
    expect(v.end.y).toBeCloseTo(18, 12);
    v.start = p(10, 0);
    expect(v.length).toBeCloseTo(18, 12);
    // Reading start hands out a separate point, so changing it does not reach the vector.
    v.start.x = 99;
    expect(v.start).toEqual(p(10, 0));
    v.above0B = true;
    expect(v.angle).toBeCloseTo(Math.PI / 2, 12);
  });

  test('a copy is equal, and its own', () => {
    const v = new Vector2D(3, 4, -7, 9);
    const copy = v.clone();
    // Spreading compares the stored fields, not just the ends that the getters report.
    expect({ ...copy }).toEqual({ ...v });
    // An offset given as text has to be added as a number: 3 + 5 is 8, not "35".
    Geom2DUtil.move(copy, '5', 0);
    expect(v.start).toEqual(p(3, 4));
    expect(String(copy)).toBe('[(8, 4), (-2, 9)]');
  });

  test('no length: level, without a line, and no error', () => {
    const v = new Vector2D(2, 2, 2, 2);
    expect([v.length, v.angle, v.A, v.B, v.C, v.b]).toEqual([0, 0, 0, 0, 0, 0]);
    expect(Vector2DUtil.nearest(v, p(9, 9))).toEqual(p(2, 2));
    expect(Vector2DUtil.getPoints(v, 0.5)).toEqual([p(2, 2)]);
  });

  test('stretched, turned and walked along', () => {
    const v = new Vector2D(0, 0, 10, 0);
    // The amounts are lengths added before the start and after the end. The result is a new
    // vector, since v still runs from 0 to 10 below.
    expect(String(Vector2DUtil.stretch(v, 2, 3))).toBe('[(-2, 0), (13, 0)]');
    expect(Vector2DUtil.getPoints(v, 0.25).map((point) => point.x)).toEqual([0, 2.5, 5, 7.5, 10]);
    // Adding 0.1 ten times falls just short of 1, yet the end must appear exactly once.
    expect(Vector2DUtil.getPoints(v, 0.1)).toHaveLength(11);
    // 6 and 6 exceed the length of 10 together, and a single point in the middle remains.
    expect(Vector2DUtil.getPoints(v, 0.5, 6, 6)).toEqual([p(5, 0)]);
    const turned = new Vector2D(10, 0, 20, 0);
    Geom2DUtil.rotate(turned, Math.PI / 2, p(10, 0));
    expect(turned.end.x).toBeCloseTo(10, 12);
    expect(turned.end.y).toBeCloseTo(10, 12);
  });
});
