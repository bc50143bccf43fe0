/*
 * Checks polygons given by their vertices: cleaning up, offsetting, locating points, joining,
 * cutting and finding self-crossings. Expected results are short coordinate lists, areas or vertex
 * counts. The cases for joining and cutting are rotated, and some moved far out, so edges that
 * should coincide agree only up to rounding. They work on clones because rotate and move change a
 * polygon in place and the square is shared by many tests.
 */
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { describe, expect, test } from 'vitest';

const p = (x: number, y: number): Point => new Point(x, y);
/**
 * Coordinates come in pairs: even places start a point and odd ones add nothing.
 */
const polygon = (...xy: number[]): Polygon2D =>
  new Polygon2D(xy.flatMap((x, i) => (i % 2 === 0 ? [p(x, xy[i + 1]!)] : [])));
/**
 * Rounding hides calculation noise, and adding 0 removes negative zeros that toEqual would reject.
 */
const values = ({ vertexes }: Polygon2D): number[] =>
  vertexes.flatMap(({ x, y }) => [x, y]).map((value) => Math.round(value * 1e6) / 1e6 + 0);
const square = polygon(0, 0, 10, 0, 10, 10, 0, 10);

test('doubled points and a repeated first one are dropped', () => {
  expect(values(polygon(0, 0, 0, 0, 10, 0, 10, 10, 0, 0))).toEqual([0, 0, 10, 0, 10, 10]);
  expect(values(new Polygon2D([p(1, 2)]))).toEqual([1, 2]);
  expect(() => new Polygon2D(p(1, 2))).toThrow('参数有误');
});

test('two points are no polygon yet: not to be reached by index', () => {
  const two = polygon(0, 0, 10, 0);
  expect(() => two.getVertex(0)).toThrow('索引超出范围');
  // Without an index the new vertex goes to the front. With three vertices access by index works,
  // but removing one would go below the minimum and is refused.
  two.addVertex(p(5, 5));
  expect(values(two)).toEqual([5, 5, 0, 0, 10, 0]);
  expect(() => two.removeVertex(1)).toThrow('不能小于3个');
  expect(two.getVertex(2)).toEqual(p(10, 0));
});

describe('offset', () => {
  // Positive offsets shrink polygons with this vertex order. A list shorter than the edges repeats
  // its last value: [1, 2] moves the top by 1 and the other three edges by 2. At the 45 degree
  // corner x becomes 1 + √2.
  test.each([
    ['inward', square, 1, [1, 1, 9, 1, 9, 9, 1, 9]],
    ['outward', square, -1, [-1, -1, 11, -1, 11, 11, -1, 11]],
    ['edge by edge', square, [1, 2], [2, 1, 8, 1, 8, 8, 2, 8]],
    ['with a vertex on a straight edge', polygon(0, 0, 5, 0, 10, 0, 10, 10), 1, [2.414214, 1, 5, 1, 9, 1, 9, 7.585786]],
  ])('%s', (_way, from, offset, moved) => {
    expect(values(Polygon2DUtil.increase(from, offset))).toEqual(moved);
  });

  test('a straight joint far out stays where it is, whatever the rounding', () => {
    for (let i = 1; i < 50; i++) {
      const bar = polygon(0, 0, 700, 0, 1900, 0, 1900, 60, 0, 60);
      Geom2DUtil.rotate(bar, i * 0.1237);
      Geom2DUtil.move(bar, 18000, -17000);
      // The edges on both sides of this vertex are nearly parallel after rotation, so intersecting
      // them would throw the joint far along the bar. It must move straight across by 10.
      const joint = Polygon2DUtil.increase(bar, 10).vertexes[1]!;
      expect(Point.distance(joint, bar.vertexes[1]!)).toBeCloseTo(10, 6);
    }
  });

  test('no offset at all', () => expect(() => Polygon2DUtil.increase(square, [])).toThrow('参数有误'));
});

test('inside, outside and on the edge', () => {
  // 1 is inside, 0 on an edge or corner, -1 outside. The last two points are level with a vertex
  // or an edge, where counting crossings easily goes wrong.
  const points = [p(5, 5), p(10, 5), p(10.0001, 5), p(0, 0), p(-1, 10), p(5, -1)];
  expect(points.map((point) => Polygon2DUtil.nexusPoint(square, point))).toEqual([1, 0, -1, 0, -1, -1]);
  const inner = polygon(2, 2, 4, 2, 4, 4);
  // 2 means the first holds the second, 3 the reverse, 0 apart and 1 partly overlapping.
  expect(Polygon2DUtil.nexus(square, inner)).toBe(2);
  expect(Polygon2DUtil.nexus(inner, square)).toBe(3);
  expect(Polygon2DUtil.nexus(square, polygon(20, 0, 30, 0, 30, 5))).toBe(0);
  expect(Polygon2DUtil.nexus(square, polygon(5, 5, 15, 6, 6, 7))).toBe(1);
});

describe('joined', () => {
  // The areas add up, for example 100 + 5 * 2 = 110. Joining along a whole edge leaves four
  // corners because the ends of that edge become straight and drop out.
  test.each([
    ['along a whole edge', polygon(10, 0, 20, 0, 20, 10, 10, 10), 200, 4],
    ['with a smaller one', polygon(10, 4, 15, 4, 15, 6, 10, 6), 110, 8],
    ['with a longer one', polygon(10, -5, 15, -5, 15, 15, 10, 15), 200, 8],
  ])('%s, at any angle', (_case, other, acreage, corners) => {
    for (const angle of [0, 0.3, 1.7, 4]) {
      const [a, b] = [square.clone(), other.clone()];
      for (const each of [a, b]) Geom2DUtil.rotate(each, angle);
      for (const each of [a, b]) Geom2DUtil.move(each, 9000, 12000);
      const joined = Polygon2DUtil.combine(a, b)!;
      expect(Polygon2DUtil.acreage(joined)).toBeCloseTo(acreage, 5);
      expect(joined.numVertexes).toBe(corners);
      expect(Polygon2DUtil.clockwise(joined)).toBe(false);
    }
  });

  test('only where edges overlap', () => {
    // These two share only the corner (10, 10), which is not enough to join them.
    expect(Polygon2DUtil.combine(square, polygon(10, 10, 20, 10, 20, 20))).toBeNull();
    expect(Polygon2DUtil.combine(square, polygon(5000, 0, 5010, 0, 5010, 10))).toBeNull();
  });
});

test('cut by a line that crosses a comb four times', () => {
  // The comb is a 10 by 10 square with a notch 6 wide and 8 deep, 52 in area. The cut at y = 6
  // leaves a base of 60 - 24 = 36 and two teeth of 2 * 4 = 8.
  const comb = polygon(0, 0, 10, 0, 10, 10, 8, 10, 8, 2, 2, 2, 2, 10, 0, 10);
  for (const angle of [0, 0.4, 1.1, 2.9]) {
    const turned = comb.clone();
    const ends = polygon(-5, 6, 15, 6);
    for (const each of [turned, ends]) Geom2DUtil.rotate(each, angle);
    const [from, to] = ends.vertexes;
    const pieces = Polygon2DUtil.splitLine(turned, new Line2D(from!, to!));
    // Sorting makes the check independent of the order in which pieces are returned.
    expect(pieces.map((piece) => Math.round(Polygon2DUtil.acreage(piece))).sort((a, b) => b - a)).toEqual([36, 8, 8]);
    expect(Polygon2DUtil.splitSegment(turned, from!, to!)).toHaveLength(3);
  }
  expect(Polygon2DUtil.splitLine(comb, new Line2D(0, 50))).toEqual([comb]);
});

// The first and third edges of the bow-tie cross at (5, 5), so it crosses itself with or without
// the closing edge.
test.each([
  ['a bow-tie closed', polygon(0, 0, 10, 10, 10, 0, 0, 10), true, true],
  ['a bow-tie left open', polygon(0, 0, 10, 10, 10, 0, 0, 10), false, true],
  ['a square', square, true, false],
  ['a path that ends beside its start', polygon(0, 0, 10, 0, 10, 10, 1, 1), false, false],
])('crossing itself: %s', (_case, { vertexes }, closed, crosses) => {
  expect(Polygon2DUtil.__selfIntersect(vertexes, closed)).toBe(crosses);
  // A doubled first vertex adds an edge without length, which must not count as a crossing.
  expect(Polygon2DUtil.__selfIntersect([vertexes[0]!, ...vertexes], closed)).toBe(crosses);
});

test('vertices on straight edges are dropped', () => {
  // The straight vertex is the first in the list, so its neighbours have to be found across the
  // list's start. Eight numbers are four corners.
  expect(values(Polygon2DUtil.optimize(polygon(5, 0, 10, 0, 10, 10, 0, 10, 0, 0)))).toHaveLength(8);
  // A path that runs out and back along one line shrinks to two points.
  expect(Polygon2DUtil.__optimize([p(0, 0), p(1, 1), p(2, 2), p(1, 1)])).toHaveLength(2);
});

test('regular polygons', () => {
  // Four vertices are the default, with separate radii across and down.
  expect(values(Polygon2DUtil.convex(10, 5))).toEqual([10, 0, 0, -5, -10, 0, 0, 5]);
  // The arguments are width, height and the centre: 10 by 4 around (5, 2) covers 0 to 10 and 0 to
  // 4.
  expect(values(Polygon2DUtil.rect(10, 4, 5, 2))).toEqual([0, 4, 0, 0, 10, 0, 10, 4]);
});
