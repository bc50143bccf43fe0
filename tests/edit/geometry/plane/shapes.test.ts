import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { CommanUtil } from '@edit/geometry/plane/CommanUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point } from '@edit/geometry/plane/Point';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { describe, expect, test } from 'vitest';
import { areaOf, head, path } from './outlines';

const p = (x: number, y: number): Point => new Point(x, y);
const square = new Shape2D(path(0, 0, 10, 0, 10, 10, 0, 10, 0, 0));
/** Sides and a round head over a square of 100. */
const arch = new Shape2D([...path(0, 100, 0, 0), head(0, 100, 0, 50), ...path(100, 0, 100, 100, 0, 100)]);

/** As "x,y x,y ...", an arc's start followed by its centre. */
const text = (shape: Shape2D | null): string | null =>
  shape &&
  shape.sections
    .map((section) => {
      const at = ({ x, y }: PointLike): string => `${Math.round(x * 1e3) / 1e3 + 0},${Math.round(y * 1e3) / 1e3 + 0}`;
      return section instanceof Arc2D ? `${at(section.start)}(${at(section.center)})` : at(section.start);
    })
    .join(' ');

describe('an outline', () => {
  test('is closed', () => {
    expect(text(new Shape2D())).toBe('0,0 1,0 1,1 0,1');
    expect(() => new Shape2D(path(0, 0, 10, 0, 10, 10, 0, 10))).toThrow('形状没有闭合');
    expect(() => new Shape2D([new Arc2D(10, 0, 0, 0, 2 * Math.PI)])).toThrow('形状没有闭合');
  });

  test('owns its sections', () => {
    const [section] = path(0, 0, 5, 0);
    const shape = new Shape2D([section!, ...path(5, 0, 5, 5, 0, 0)]);
    section!.end = p(99, 99);
    const copy = shape.clone();
    copy.sections[0]!.transform({ a: 1, b: 0, c: 0, d: 1, tx: 50, ty: 0 });
    expect(text(shape)).toBe('0,0 5,0 5,5');
  });

  test('has bounds, an area and a sense, arcs included', () => {
    expect(Shape2DUtil.bounds(arch)).toMatchObject({ x: 0, y: -50, width: 100, height: 150 });
    expect(areaOf(arch)).toBeCloseTo(10000 + Math.PI * 1250, 6);
    expect(Shape2DUtil.acreage(arch)).toBeGreaterThan(areaOf(arch) - 20);
    expect(Shape2DUtil.acreage(arch)).toBeLessThan(areaOf(arch));
    // A cap whose arc is too short to be sampled.
    const cap = new Shape2D([head(0, 40, 0, 3), ...path(40, 0, 0, 0)]);
    expect([cap, Shape2DUtil.reverse(cap)].map((shape) => Shape2DUtil.clockwise(shape))).toEqual([true, false]);
    expect(Shape2DUtil.gravity(square)).toEqual(p(5, 5));
    expect(Number.isFinite(Shape2DUtil.gravity(cap).x)).toBe(true);
  });

  test('begins where asked', () => {
    const turned = Shape2DUtil.reverse(square);
    expect(text(Shape2DUtil.adjust(turned))).toBe('0,10 0,0 10,0 10,10');
    expect(text(Shape2DUtil.adjust(turned, true, ['x', 'y'], [1, 1]))).toBe('0,0 10,0 10,10 0,10');
    expect(text(Shape2DUtil.adjust(square, false, ['x', 'y'], [-1, -1]))).toBe('10,10 10,0 0,0 0,10');
  });
});

test.each([
  ['inside', p(50, 50), 1],
  ['inside, level with the joints of the head', p(50, 0), 1],
  ['inside, above them', p(60, -20), 1],
  ['within 2 mm of the head', p(50, -48.5), 0],
  ['further in', p(50, -47.5), 1],
  ['beside the head', p(5, -40), -1],
  ['outside, level with the joints', p(-5, 0), -1],
  ['on a side', p(0, 50), 0],
])('a point %s', (_place, point, nexus) => {
  expect(Shape2DUtil.nexusPoint(arch, point, 2)).toBe(nexus);
  expect(Shape2DUtil.nexusPoint(Shape2DUtil.reverse(arch), point, 2)).toBe(nexus);
});

test('points of a circle, level with an end of its arcs', () => {
  // Cut at 10 and 190 degrees, where a chord's middle says nothing about the arc.
  const [a, b] = [Math.PI / 18, (19 * Math.PI) / 18];
  const circle = new Shape2D([new Arc2D(100, 0, 0, a, b, false), new Arc2D(100, 0, 0, b, a, false)]);
  for (const x of [-90, 0, 90]) expect(Shape2DUtil.nexusPoint(circle, p(x, 100 * Math.sin(a)))).toBe(1);
  expect(Shape2DUtil.nexusPoint(circle, p(-110, 100 * Math.sin(a)))).toBe(-1);
});

describe('cut in two', () => {
  test.each([
    ['upright', square, [4, 0, 4, 10], ['4,10 4,0 10,0 10,10', '0,10 0,0 4,0 4,10']],
    ['upright, drawn upward', square, [4, 10, 4, 0], ['4,10 4,0 10,0 10,10', '0,10 0,0 4,0 4,10']],
    ['round a corner', square, [0, 5, 5, 5, 5, 0], ['0,10 0,5 5,5 5,0 10,0 10,10', '0,5 0,0 5,0 5,5']],
    ['from corner to corner', square, [0, 0, 10, 10], ['10,10 0,0 10,0', '0,10 0,0 10,10']],
    [
      'from the top of the arch',
      arch,
      [50, -50, 50, 100],
      ['50,100 50,-50(50,0) 100,0 100,100', '0,100 0,0(50,0) 50,-50 50,100'],
    ],
    [
      'across the arch alone',
      arch,
      [10, -30, 90, -30],
      ['10,-30(50,0) 90,-30', '0,100 0,0(50,0) 10,-30 90,-30(50,0) 100,0 100,100'],
    ],
  ])('%s, and joined again', (_way, shape, cut, pieces) => {
    const points = path(...cut).flatMap(({ start, end }, i) => (i === 0 ? [start, end] : [end]));
    expect(Shape2DUtil.splitPolyline(shape, 0, points).map(text)).toEqual(pieces);
    for (const from of [shape, Shape2DUtil.reverse(shape)]) {
      const [a, b] = Shape2DUtil.splitPolyline(from, 0, ...points);
      const joined = Shape2DUtil.combine2(a!, b!, true, 0)!;
      expect(text(Shape2DUtil.adjust(joined))).toBe(text(Shape2DUtil.adjust(shape)));
    }
  });

  const five = [p(0, 5), p(8, 5), p(8, 2), p(4, 8), p(4, 0)];
  test.each([
    ['ends that coincide', [p(0, 5), p(0.2, 5)], 'Shape2DSplitPolylineStEdCoincideError'],
    ['a path that crosses itself', five, 'Shape2DSplitPolylineSelfIntersectError'],
    ['an end off the outline', [p(4, 0), p(4, 9)], 'Shape2DSplitPolylineStEdOutOfSideError'],
    ['a corner on the outline', [p(4, 0), p(10, 5), p(4, 10)], 'Shape2DSplitPolylinePointOutOfShapeError'],
  ])('not by %s', (_fault, points, className) => {
    expect(() => Shape2DUtil.splitPolyline(square, 0, points)).toThrow(expect.objectContaining({ className }));
  });

  test('by a line that leaves the shape and comes back', () => {
    const comb = new Shape2D(path(0, 0, 100, 0, 100, 100, 80, 100, 80, 20, 20, 20, 20, 100, 0, 100, 0, 0));
    const pieces = Shape2DUtil.splitLine(comb, new Line2D(0.0001, 60), 2);
    expect(pieces.map((piece) => Math.round(areaOf(piece))).toSorted((a, b) => a - b)).toEqual([800, 800, 3600]);
    expect(Shape2DUtil.splitVector(comb, new Vector2D(-5, 60, 50, 60), 2)).toHaveLength(2);
    expect(Shape2DUtil.splitLine(comb, new Line2D(0, 600), 2)).toHaveLength(1);
  });

  test('an end a little off the arc is taken onto it, so that the pieces make up the whole', () => {
    const pieces = Shape2DUtil.splitPolyline(arch, 0, p(50, -48.6), p(50, 100));
    expect(areaOf(pieces[0]!) + areaOf(pieces[1]!)).toBeCloseTo(areaOf(arch), 6);
  });
});

describe('joined', () => {
  test('only along one stretch', () => {
    const right = new Shape2D(path(10, 0, 20, 0, 20, 10, 10, 10, 10, 0));
    expect(text(Shape2DUtil.adjust(Shape2DUtil.combine2(square, right, true, 0)!))).toBe('0,10 0,0 20,0 20,10');
    expect(Shape2DUtil.combine2(square, square, true, 0)).toBeNull();
    const half = new Shape2D(path(10, 0, 20, 0, 20, 5, 10, 5, 10, 0));
    expect(Shape2DUtil.combine2(square, half, true, 0)).toBeNull();
    // A clamp round the square holds it on two opposite sides.
    const clamp = new Shape2D(path(0, 0, 0, -9, 19, -9, 19, 19, 0, 19, 0, 10, 10, 10, 15, 10, 15, 0, 10, 0, 0, 0));
    expect(Shape2DUtil.combine2(square, clamp, true, 0)).toBeNull();
  });

  test('along sections that only overlap', () => {
    const half = new Shape2D(path(10, 2, 20, 2, 20, 5, 10, 5, 10, 2));
    expect(areaOf(Shape2DUtil.combine(square, half)!)).toBeCloseTo(-130, 9);
    expect(Shape2DUtil.combine(square, new Shape2D(path(10, 10, 20, 10, 20, 20, 10, 10)))).toBeNull();
    // A rim that lies on a quarter of the arch.
    const rim = new Shape2D([
      new Arc2D(p(50, -50), p(100, 0), p(50, 0), false),
      ...path(100, 0, 120, 0),
      new Arc2D(p(120, 0), p(50, -70), p(50, 0), true),
      ...path(50, -70, 50, -50),
    ]);
    expect(areaOf(Shape2DUtil.combine(arch, rim)!)).toBeCloseTo(-areaOf(arch) - Math.abs(areaOf(rim)), 6);
  });

  test('neighbours that go straight on merge, a circle stays two arcs', () => {
    expect(text(Shape2DUtil.optimize(new Shape2D(path(5, 0, 10, 0, 10, 10, 0, 0, 5, 0))))).toBe('10,0 10,10 0,0');
    const arcs = [0, 1, 3, 5].map((from, i, all) => new Arc2D(50, 0, 0, from, all[i + 1] ?? 0, false));
    expect(Shape2DUtil.optimize(new Shape2D(arcs)).numVertices).toBe(2);
  });
});

describe('offset', () => {
  test('inward the arch keeps its radius and its sides meet it', () => {
    expect(text(Shape2DUtil.increase(square, 1))).toBe('1,1 9,1 9,9 1,9');
    expect(text(Shape2DUtil.increase(arch, 10))).toBe('10,90 10,-20(50,10) 90,-20 90,90');
  });

  test('neighbours that no longer meet are joined by a segment', () => {
    expect(text(Shape2DUtil.increase(arch, -10))).toBe('-10,110 -10,0 0,-10(50,-10) 100,-10 110,0 110,110');
    expect(text(Shape2DUtil.increase(square, [0, 2]))).toBe('2,0 8,0 8,8 2,8');
  });
});

test.each([
  ['an arch whose sides run into it without a corner', arch, false],
  ['a bow-tie', new Shape2D(path(0, 0, 10, 10, 10, 0, 0, 10, 0, 0)), true],
  [
    'a head that dips through the sill',
    new Shape2D([new Arc2D(p(0, 0), p(100, 0), p(50, 0), true), ...path(100, 0, 100, 30, 0, 30, 0, 0)]),
    true,
  ],
])('crossing itself: %s', (_case, shape, crosses) => {
  expect(Shape2DUtil.selfIntersect(shape, 2)).toBe(crosses);
});

test('as plain arrays and back', () => {
  const plain = CommanUtil.shapeToArray(arch);
  expect(plain[1]).toEqual([p(0, 0), p(100, 0), p(50, 0), false]);
  expect(text(CommanUtil.arrayToShape(JSON.parse(JSON.stringify(plain))))).toBe(text(arch));
  // The arch is 157 long: a point at its start and one at 150.
  expect(CommanUtil.shapeToPointArr(arch)).toHaveLength(5);
  const [edges] = CommanUtil.parseArray([
    [
      { X: 0, Y: 0 },
      { X: 5, Y: 0 },
      { X: 5, Y: 5 },
    ],
  ]);
  expect(edges).toEqual([
    [p(0, 0), p(5, 0)],
    [p(5, 0), p(5, 5)],
    [p(5, 5), p(0, 0)],
  ]);
});
