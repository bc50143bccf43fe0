import { describe, expect, test } from 'vitest';
import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Line3D } from '@edit/spare/geometry/space/Line3D';
import { Line3DUtil } from '@edit/spare/geometry/space/Line3DUtil';
import { Plane3D } from '@edit/spare/geometry/space/Plane3D';
import { Polygon3D } from '@edit/spare/geometry/space/Polygon3D';
import { Polygon3DUtil } from '@edit/spare/geometry/space/Polygon3DUtil';
import { Segment3D } from '@edit/spare/geometry/space/Segment3D';
import { Segment3DUtil } from '@edit/spare/geometry/space/Segment3DUtil';
import { TriangleUtil } from '@edit/spare/geometry/space/TriangleUtil';

const at = (x: number, y: number, z: number): Vector3 => new Vector3(x, y, z);
const rounded = ({ x, y, z }: Vector3Like): number[] => [x, y, z].map((value) => Math.round(value * 1e6) / 1e6 + 0);
const xAxis = new Line3D();

/** Neither level nor upright, and away from the origin: here every number has its rounding. */
function tilted(): Matrix4 {
  const m = new Matrix4();
  Matrix4Helper.appendRotationX(m, 0.7);
  Matrix4Helper.appendRotationZ(m, 1.9);
  Matrix4Helper.appendTranslation(m, 1200, -340, 56);
  return m;
}

function moved<T extends { clone(): T; transform(m: Matrix4): void }>(shape: T): T {
  const copy = shape.clone();
  copy.transform(tilted());
  return copy;
}

describe('lines', () => {
  test.each([
    ['nothing', [], [0, 0, 0], [-1, 0, 0]],
    ['points going down', [at(0, 0, 5), at(0, 0, 0)], [0, 0, 5], [0, 0, 1]],
    ['a point and a direction', [at(1, 2, 3), 0, 3, -4], [1, 2, 3], [0, -0.6, 0.8]],
    ['two planes', [1, 0, 0, -4, 0, 2, 0, -6], [4, 3, 0], [0, 0, 1]],
    ['two planes that differ from parallel ones by rounding', [1, 0, 0, -4, 1, 1e-3, 0, -4], [4, 0, 0], [0, 0, 1]],
  ])('from %s', (_form, args, point, direction) => {
    const line = new Line3D(...args);
    expect([line.a, line.b, line.c]).toEqual(point);
    expect(rounded(line.normal)).toEqual(direction);
    // However it is given, its planes hold it.
    const { A1, B1, C1, D1, A2, B2, C2, D2 } = line;
    for (const plane of [new Plane3D(A1, B1, C1, D1), new Plane3D(A2, B2, C2, D2)])
      expect(Line3DUtil.nexusPlane(line, plane)).toBe(2);
  });

  test('an upright line gets the planes x = 1 and y = 2', () => {
    const { A1, B1, C1, D1, A2, B2, C2, D2 } = new Line3D(at(1, 2, 3), 0, 0, 2);
    expect([A1, B1, C1, D1, A2, B2, C2, D2]).toEqual([1, 0, 0, -1, 0, -1, 0, 2]);
  });

  test.each([
    ['without direction', [at(1, 1, 1), 0, 0, 0], '构成直线的方向向量不能为0！'],
    ['of parallel planes', [1, 2, 3, 0, 0.1, 0.2, 0.3, 5], '两平面平行，不能构成直线！'],
    ['of a plane without normal', [0, 0, 0, 1, 0, 0, 1, 0], '构成直线的两个平面参数A,B,C不能同时为0！'],
    ['of three numbers', [1, 2, 3], '参数个数不正确，最多为 0,2,4,8 个！'],
  ])('%s are refused', (_case, args, message) => {
    expect(() => new Line3D(...args)).toThrow(message);
  });

  test('values can be written, and the rest follows', () => {
    const line = new Line3D(at(1, 2, 3), 1, 0, 0);
    line.c = 5;
    line.m = 1;
    expect([line.a, line.b, line.c, line.angleX]).toEqual([1, 2, 5, expect.closeTo(Math.PI / 4, 12)]);
    line.D1 -= 1;
    expect(Line3DUtil.distance(line, at(1, 2, 5))).toBeCloseTo(1, 9);
  });

  test.each([
    ['itself', new Line3D(at(7, 0, 0), 2, 0, 0), 2, null],
    ['a parallel', new Line3D(at(0, 1, 0), 1, 0, 0), 0, null],
    ['one that crosses', new Line3D(at(3, 1, 0), 1, 1, 0), 1, [2, 0, 0]],
    ['one at a slight angle', new Line3D(at(0, -1, 0), 100, 1, 0), 1, [100, 0, 0]],
    ['one that passes above', new Line3D(at(0, 0, 1), 0, 1, 0), -1, null],
  ])('the x axis and %s', (_other, line, nexus, crossing) => {
    expect([Line3DUtil.nexus(xAxis, line), Line3DUtil.nexus(moved(line), moved(xAxis))]).toEqual([nexus, nexus]);
    const [flat, steep] = [Line3DUtil.intersect(xAxis, line, 3), Line3DUtil.intersect(moved(xAxis), moved(line))];
    expect(flat && rounded(flat)).toEqual(crossing);
    expect(steep && rounded(steep)).toEqual(
      crossing && rounded(Matrix4Helper.transformVector(tilted(), at(...(crossing as [number, number, number])))),
    );
  });

  test('lines and planes', () => {
    const [upright, beside] = [new Plane3D(1, 0, 0, -4), new Plane3D(0, 1, 0, -1)];
    expect(rounded(Line3DUtil.intersectPlane(xAxis, upright)!)).toEqual([4, 0, 0]);
    expect(Line3DUtil.intersectPlane(xAxis, beside)).toBeNull();
    expect([upright, beside, new Plane3D()].map((plane) => Line3DUtil.nexusPlane(xAxis, plane))).toEqual([1, 0, 2]);
    const sloped = new Line3D(at(0, 0, 2), 1, 0, 1);
    expect(Line3DUtil.anglePlane(sloped, beside)).toBeCloseTo(0, 12);
    expect(Line3DUtil.anglePlane(sloped, new Plane3D())).toBeCloseTo(Math.PI / 4, 12);
    const projection = Line3DUtil.projectPlane(sloped, beside)!;
    expect([Line3DUtil.nexusPlane(projection, beside), Line3DUtil.angle(projection, sloped)]).toEqual([
      2,
      expect.closeTo(0, 6),
    ]);
    expect(Line3DUtil.projectPlane(xAxis, upright)).toBeNull();
    expect(Line3DUtil.distance(new Line3D(at(0, 0, 0), 0, 0, 1), at(3, 4, 0))).toBe(5);
  });
});

describe('segments', () => {
  const segment = new Segment3D(at(0, 0, 3), at(4, 0, 0));

  test('keep their own sense, unlike their line', () => {
    const { start, end, u, v, w, theta, normal } = moved(segment.clone()).clone();
    expect([start, end].map(rounded)).toEqual(
      [segment.start, segment.end].map((p) => rounded(Matrix4Helper.transformVector(tilted(), p))),
    );
    expect(Math.hypot(u, v, w)).toBeCloseTo(5, 9);
    expect(Math.cos(theta) * 5).toBeCloseTo(w, 9);
    expect(normal.z).toBeGreaterThan(0);
    expect([segment.u, segment.w, ...rounded(segment.normal)]).toEqual([4, -3, -0.8, 0, 0.6]);
  });

  test('from angles, and with values written', () => {
    const copy = new Segment3D(at(1, 1, 1), 2, Math.PI / 2, Math.PI / 2);
    expect(rounded(copy.end)).toEqual([1, 3, 1]);
    copy.end = at(1, 1, 0);
    copy.u = 1;
    expect(rounded(copy.end)).toEqual([2, 1, 0]);
    copy.a = 5;
    expect([copy.start, copy.end].map(rounded)).toEqual([
      [5, 1, 1],
      [6, 1, 0],
    ]);
  });

  test.each([
    ['on it', at(2, 0, 1.5), 1],
    ['beyond its end', at(8, 0, -3), 0],
    ['beside it', at(2, 0.01, 1.5), -1],
  ])('a point %s', (_place, point, nexus) => {
    expect(Segment3DUtil.nexusPoint(segment, point, 3)).toBe(nexus);
    expect(Segment3DUtil.nexusPoint(moved(segment), Matrix4Helper.transformVector(tilted(), point))).toBe(nexus);
  });

  test('crossings count between the ends only', () => {
    const across = (y: number): Segment3D => new Segment3D(at(2, -1, 1.5), at(2, y, 1.5));
    expect(rounded(Segment3DUtil.intersect(segment, across(1))!)).toEqual([2, 0, 1.5]);
    expect(Segment3DUtil.intersect(segment, across(-0.5))).toBeNull();
    expect(rounded(Segment3DUtil.intersectLine(segment, across(-0.5))!)).toEqual([2, 0, 1.5]);
    expect(Segment3DUtil.intersectPlane(segment, new Plane3D(1, 0, 0, -5))).toBeNull();
  });
});

describe('polygons', () => {
  const square = new Polygon3D([at(0, 0, 0), at(1, 0, 0), at(1, 0, 0), at(1, 1, 0), at(0, 1, 0), at(0, 0, 0)]);

  test('drop doubled points, and copies are whole', () => {
    expect([square.numVertices, ...rounded(square.normal)]).toEqual([4, 0, 0, 1]);
    const copy = square.clone();
    copy.overturn();
    copy.modifyVertex(at(2, 1, 0), 2);
    copy.removeVertex(0);
    expect(copy.clone().vertices.map(rounded)).toEqual([
      [1, 0, 0],
      [2, 1, 0],
      [0, 1, 0],
    ]);
    expect(rounded(copy.clone().normal)).toEqual([0, 0, -1]);
    expect(square.numVertices).toBe(4);
    expect(() => copy.removeVertex(0)).toThrow('多边形顶点个数最少不能小于3个！');
  });

  test.each([
    ['two points', [at(0, 0, 0), at(1, 0, 0)], '多边形顶点个数最少不能小于3个！'],
    ['a line', [at(0, 0, 0), at(1, 0, 0), at(2, 0, 0)], '构成空间平面多边形的点不能在一条直线上！'],
    ['a bent sheet', [at(0, 0, 0), at(1, 0, 0), at(1, 1, 0), at(0, 1, 1)], '构成空间平面多边形的点不共面！'],
    ['a number', [5], '参数有误，请检查传入参数！'],
  ])('%s is refused', (_case, args, message) => {
    expect(() => new Polygon3D(...args)).toThrow(message);
  });

  test.each([
    ['inside', at(0.5, 0.5, 0), 1],
    ['outside', at(2, 0.5, 0), -1],
    ['in line with an edge', at(0, -1, 0), -1],
    ['on an edge', at(1, 0.5, 0), 0],
    ['above', at(0.5, 0.5, 1), 2],
    ['below', at(0.5, 0.5, -1), -2],
  ])('a point %s', (_place, point, nexus) => {
    expect(Polygon3DUtil.nexusPoint(square, point)).toBe(nexus);
    expect(Polygon3DUtil.nexusPoint(moved(square), Matrix4Helper.transformVector(tilted(), point))).toBe(nexus);
  });

  test('a vertex in the middle of an edge goes', () => {
    const corners = [at(0, 0, 0), at(0.5, 0, 0), ...square.vertices.slice(1)];
    expect(Polygon3DUtil.optimize(moved(new Polygon3D(corners))).numVertices).toBe(4);
  });

  test('a line cuts a polygon in two, and both join again', () => {
    const cut = new Line3D(at(0.5, 0, 0), 0, 1, 0);
    for (const [polygon, line] of [[square, cut] as const, [moved(square), moved(cut)] as const]) {
      const pieces = Polygon3DUtil.splitLine(polygon, line);
      expect(pieces.map(({ numVertices }) => numVertices)).toEqual([4, 4]);
      const joined = Polygon3DUtil.combine(pieces[0]!, pieces[1]!, 6)!;
      expect(joined.numVertices).toBe(4);
      for (const corner of polygon.vertices) expect(Polygon3DUtil.indexOfPoint(joined, corner, 6)).not.toBe(-1);
    }
    expect(Polygon3DUtil.splitLine(square, new Line3D(at(3, 0, 0), 0, 1, 0))).toEqual([square]);
    expect(Polygon3DUtil.splitSegment(square, new Segment3D(at(0.5, -1, 0), at(0.5, 0.5, 0)))).toEqual([square]);
    expect(Polygon3DUtil.combine(square, new Polygon3D(at(1, 0, 0), at(1, 1, 0), at(1, 0, 1)))).toBeNull();
  });

  test('a cut may cross a hollow side', () => {
    const u = [at(0, 0, 0), at(3, 0, 0), at(3, 2, 0), at(2, 2, 0), at(2, 1, 0), at(1, 1, 0), at(1, 2, 0), at(0, 2, 0)];
    const pieces = Polygon3DUtil.splitLine(new Polygon3D(u), new Line3D(at(0, 1.5, 0), 1, 0, 0));
    expect(pieces.map(({ numVertices }) => numVertices)).toEqual([4, 4, 8]);
  });
});

test('medians cross at the centre of gravity, also when one is upright', () => {
  expect(TriangleUtil.evaluatMidCrossing({ x: 0, y: 0 }, { x: 6, y: 0 }, { x: 0, y: 3 })).toMatchObject({ x: 2, y: 1 });
  expect(TriangleUtil.evaluatMidCrossing({ x: 3, y: 6 }, { x: 0, y: 0 }, { x: 6, y: 0 })).toMatchObject({ x: 3, y: 2 });
});
