import { describe, expect, test } from 'vitest';
import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Arc3D } from '@edit/spare/geometry/space/Arc3D';
import { Arc3DUtil } from '@edit/spare/geometry/space/Arc3DUtil';
import { Circle3D } from '@edit/spare/geometry/space/Circle3D';
import { Circle3DUtil } from '@edit/spare/geometry/space/Circle3DUtil';
import { Ellipse3D } from '@edit/spare/geometry/space/Ellipse3D';
import { EllipseArc3D } from '@edit/spare/geometry/space/EllipseArc3D';
import { Line3D } from '@edit/spare/geometry/space/Line3D';
import { Sphere3D } from '@edit/spare/geometry/space/Sphere3D';
import { Sphere3DUtil } from '@edit/spare/geometry/space/Sphere3DUtil';

const { PI } = Math;
const at = (x: number, y: number, z: number): Vector3 => new Vector3(x, y, z);
const rounded = ({ x, y, z }: Vector3Like): number[] => [x, y, z].map((value) => Math.round(value * 1e6) / 1e6 + 0);
const [X, Y, Z, O] = [at(1, 0, 0), at(0, 1, 0), at(0, 0, 1), at(0, 0, 0)] as const;

describe('ellipses and circles', () => {
  test('semi-axes can be written', () => {
    const ellipse = new Ellipse3D();
    ellipse.a = 4;
    const { vertexA, vertexB, a, b, normal } = ellipse.clone();
    expect([vertexA, vertexB, normal].map(rounded)).toEqual([
      [4, 0, 0],
      [0, 1, 0],
      [0, 0, 1],
    ]);
    expect([a, b]).toEqual([4, 1]);
    expect(() => (ellipse.b = 0)).toThrow('椭圆轴长不能为0！');
    expect(() => new Ellipse3D(O, at(2, 0, 0), at(1, 1, 0))).toThrow('OA与OB不垂直，不能形成椭圆！');
  });

  test('a circle copies and moves as a whole', () => {
    const circle = new Circle3D(at(1, 2, 3), 5, Y, Z).clone();
    const m = new Matrix4();
    Matrix4Helper.appendRotationZ(m, PI / 2);
    circle.transform(m);
    circle.r = 2;
    expect([circle.center, circle.vertexA, circle.vertexB, circle.normal].map(rounded)).toEqual([
      [-2, 1, 3],
      [-4, 1, 3],
      [-2, 1, 5],
      [0, 1, 0],
    ]);
  });

  test.each([
    ['inside', at(0.5, 0, 0), 2],
    ['on it', X, 1],
    ['outside', at(2, 0, 0), 0],
    ['above', Z, -1],
  ])('a point %s', (_place, point, nexus) => {
    expect(Circle3DUtil.nexusPoint(new Circle3D(), point)).toBe(nexus);
  });

  test.each([
    ['through its centre', new Line3D(O, 0, 0, 1), null],
    ['upright on it', new Line3D(X, 0, 0, 1), [[1, 0, 0]]],
    [
      'across',
      new Line3D(O, 0, 1, 0),
      [
        [0, 1, 0],
        [0, -1, 0],
      ],
    ],
    ['beside it', new Line3D(at(2, 0, 0), 0, 1, 0), []],
  ])('a line %s', (_place, line, hits) => {
    expect(Circle3DUtil.intersectLine(new Circle3D(), line)?.map(rounded) ?? null).toEqual(hits);
  });

  test('the ends of an elliptical arc', () => {
    const arc = new EllipseArc3D(Z, at(4, 0, 0), at(0, 1, 0), 90, 180).clone();
    expect([arc.start, arc.end].map(rounded)).toEqual([
      [0, 1, 1],
      [-4, 0, 1],
    ]);
  });
});

describe('arcs', () => {
  const quarter = new Arc3D(O, 2, X, Y, 0, 90);

  test.each([
    ['half a turn', new Arc3D(), PI],
    ['a quarter', quarter, PI],
    ['three quarters', new Arc3D(O, at(2, 0, 0), at(0, -2, 0), Z), 3 * PI],
    ['the other quarter', new Arc3D(O, at(0, -2, 0), at(2, 0, 0), Z), PI],
    ['nothing, its ends rounded apart', new Arc3D(O, at(2, 0, 0), at(2, -1e-12, 0), Z), 0],
  ])('%s', (_sweep, arc, length) => {
    expect(Arc3DUtil.Length(arc)).toBeCloseTo(length, 9);
  });

  test.each([
    ['on it', at(1.4142, 1.4142, 0), 1],
    ['at its start', at(2, -1e-9, 0), 1],
    ['on the rest of the circle', at(0, -2, 0), 0],
    ['at the centre', O, -1],
    ['above', Z, -2],
  ])('a point %s', (_place, point, nexus) => {
    expect(Arc3DUtil.nexusPoint(quarter, point, 3)).toBe(nexus);
  });

  test('a line meets the arc within its sweep only', () => {
    expect(Arc3DUtil.intersectLine(quarter, new Line3D(O, 1, 1, 0)).map(rounded)).toEqual([[1.414214, 1.414214, 0]]);
    expect(() => new Arc3D(O, X, Y, at(0, 1, 1))).toThrow('圆弧的法向量不与圆弧的两个方向向量垂直！');
  });

  test('copies and mirrored arcs keep their ends and their sweep', () => {
    const copy = quarter.clone();
    const m = new Matrix4();
    Matrix4Helper.appendScale(m, -1, 1, 1);
    copy.transform(m);
    copy.r = 4;
    expect([copy.start, copy.end, copy.orientEnd].map(rounded)).toEqual([
      [-4, 0, 0],
      [0, 4, 0],
      [0, 1, 0],
    ]);
    expect(Arc3DUtil.Length(copy)).toBeCloseTo(2 * PI, 9);
  });

  test.each([
    ['past the end', 5, true, true, [0, 0.5, 1, 1.5, 2]],
    ['short of the end', 5, false, false, [0.5, 1, 1.5]],
    ['right at the end', (10 * PI) / 6, true, true, [0, PI / 6, PI / 3, PI / 2]],
    ['before the end', (10 * PI) / 6, true, false, [0, PI / 6, PI / 3]],
    ['nowhere without a step', 0, true, true, []],
  ])('points along the arc stop %s', (_place, step, withStart, withEnd, angles) => {
    const points = Arc3DUtil.points(new Arc3D(O, 10, X, Y, 0, 90), step, withStart, withEnd);
    expect(points.map(rounded)).toEqual(angles.map((a) => rounded(at(10 * Math.cos(a), 10 * Math.sin(a), 0))));
  });
});

describe('spheres', () => {
  test('by centre or by coefficients', () => {
    const sphere = new Sphere3D(at(1, 2, 3), 2);
    expect([sphere.A, sphere.B, sphere.C, sphere.D]).toEqual([-2, -4, -6, 10]);
    const same = new Sphere3D(-2, -4, -6, 10).clone();
    expect([same.r, ...rounded(same.center)]).toEqual([2, 1, 2, 3]);
    expect(() => (same.D = 100)).toThrow('参数有误，请检查传入参数！');
    expect(same.r).toBe(2);
  });

  test.each([
    ['through the centre', O, [X, at(-1, 0, 0)]],
    ['that touches', Y, [Y]],
    ['that misses', at(0, 2, 0), []],
  ])('a line %s', (_place, point, hits) => {
    expect(Sphere3DUtil.intersectLine(new Sphere3D(), new Line3D(point, 1, 0, 0)).map(rounded)).toEqual(
      hits.map(rounded),
    );
  });
});
