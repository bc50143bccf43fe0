import { describe, expect, test } from 'vitest';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Point } from '@edit/geometry/plane/Point';
import { Vector3 } from '@edit/geometry/space/Vector3';
import { Bezier2D } from '@edit/spare/geometry/plane/Bezier2D';
import { Bezier2DUtil } from '@edit/spare/geometry/plane/Bezier2DUtil';
import { Conics2D } from '@edit/spare/geometry/plane/Conics2D';
import { Curve2D } from '@edit/spare/geometry/plane/Curve2D';
import { Curve2DUtil } from '@edit/spare/geometry/plane/Curve2DUtil';
import { Bezier3DUtil } from '@edit/spare/geometry/space/Bezier3DUtil';

const p = (x: number, y: number): Point => new Point(x, y);
const rounded = ({ x, y }: Point): number[] => [x, y].map((value) => Math.round(value * 1e6) / 1e6 + 0);
const [start, end, control] = [p(0, 0), p(10, 0), p(5, 10)];

describe('points of curves', () => {
  test.each([
    ['at the middle', 0.5, [5, 5]],
    ['before the start', -1, [0, 0]],
    ['past the end', 1.5, [10, 0]],
  ])('%s', (_place, t, expected) => {
    expect(rounded(Bezier2DUtil.getPoint(start, end, t, control))).toEqual(expected);
    const { x, y, z } = Bezier3DUtil.getVector3D(new Vector3(0, 7, 0), new Vector3(10, 7, 0), t, new Vector3(5, 7, 10));
    expect([x, z, y]).toEqual([...expected, 7]);
  });

  test.each([
    [0.1, 10, 10],
    [0.25, 4, 3], // the last step is the end itself, which only the general curve counts
    [0, 0, 0],
  ])('every %d of the way', (step, general, quadratic) => {
    expect(Bezier2DUtil.getPoints(start, end, step, false, control)).toHaveLength(general);
    expect(Bezier2DUtil.getPoints(start, end, step, true, control)).toHaveLength(general + 2);
    expect(Bezier3DUtil.getVector3Ds(new Vector3(), new Vector3(1), step)).toHaveLength(general);
    expect(Curve2DUtil.getPoints(start, end, control, step)).toHaveLength(quadratic);
    expect(Curve2DUtil.getPoints(start, end, control, step, true)).toHaveLength(quadratic + 2);
  });

  test('curves of any degree: a missing control point lowers it', () => {
    expect(rounded(Bezier2DUtil.getPoint(start, end, 0.5, p(0, 8), null, p(10, 8)))).toEqual([5, 6]);
    expect(Curve2DUtil.getPoints(start, end, null)).toEqual([]);
  });
});

describe('quadratic curves', () => {
  test.each([
    ['above the apex', p(5, 20), [5, 5]],
    ['beyond the start', p(-5, -1), [0, 0]],
    // There the distance hardly changes along the curve, and its three extremes lie close together.
    ['by the centre of the narrowest bend', p(5.02, 2.5), [5 + Math.cbrt(0.25), 4.92063]],
  ])('the nearest point to one %s', (_place, point, [x, y]) => {
    const nearest = Curve2DUtil.nearest(point, start, end, control);
    expect(nearest.x).toBeCloseTo(x!, 5);
    expect(nearest.y).toBeCloseTo(y!, 5);
  });

  test.each([
    ['three roots', [1, -6, 11, -6], [3, 1, 2]],
    ['one root', [1, 0, 0, -8], [2]],
    ['a triple root', [1, -3, 3, -1], [1, 1]],
    ['a double root among large numbers', [1, -40, 500, -2000], [20, 10]],
    ['a square', [0, 1, 0, -4], [-2, 2]],
    ['a small root beside a huge one', [0, 1e-6, 1e6, -5e5], [-1e12, 0.5]],
    ['a line', [0, 0, 2, -4], [2]],
    ['nothing to solve', [0, 0, 0, 5], null],
  ])('equations with %s', (_case, [a, b, c, d], roots) => {
    const found = Curve2DUtil.thirdDegreeEquation(a!, b!, c!, d!);
    expect(found?.length).toBe(roots?.length);
    roots?.forEach((root, i) => expect(found![i]! / root).toBeCloseTo(1, 9));
  });

  test.each([
    ['straight', p(5, 0), end, 10],
    ['arched', p(50, 100), p(100, 0), 147.894286],
    ['straight but for rounding', p(5 + 1e-13, 1e-13), end, 10],
    ['there and back', p(10, 0), p(0, 0), 10],
    ['a point', start, start, 0],
  ])('the length of one that is %s', (_shape, middle, last, length) => {
    expect(Curve2DUtil.Length(start, middle, last)).toBeCloseTo(length, 6);
  });
});

test('a curve keeps, moves and copies all its points', () => {
  const curve = new Bezier2D(start, end, p(1, 2), p(3, 4));
  const copy = curve.clone();
  Geom2DUtil.move(copy, 1, 1);
  expect([copy.start, copy.end, ...copy.ctrls].map(rounded)).toEqual([
    [1, 1],
    [11, 1],
    [2, 3],
    [4, 5],
  ]);
  copy.removeCtrl(0);
  expect([copy.numCtrls, curve.numCtrls]).toEqual([1, 2]);
  expect(() => copy.removeCtrl(1)).toThrow('提供的索引超出范围');
  expect(() => new Curve2D(start, end).addCtrl(control)).toThrow('addCtrl 是抽象方法');
});

test('a conic holds its coefficients', () => {
  const conic = new Conics2D();
  conic.B = 4;
  const { A, B, C, D, E, F, matrix, degenerate, discriminant } = conic.clone();
  expect([A, B, C, D, E, F, degenerate, discriminant]).toEqual([0, 4, 0, 0, 0, 0, false, '']);
  expect(matrix.source).toEqual([1, 0, 0, 0, 1, 0, 0, 0, 1]);
});
