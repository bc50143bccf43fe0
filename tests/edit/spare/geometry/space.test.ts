import { describe, expect, test } from 'vitest';
import { Matrix4 } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3 } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';
import { BoundBox } from '@edit/spare/geometry/space/BoundBox';
import { KXMatrix } from '@edit/spare/geometry/space/KXMatrix';
import { KXMatrixUtil } from '@edit/spare/geometry/space/KXMatrixUtil';
import { Matrix4LiteHelper } from '@edit/spare/geometry/space/Matrix4LiteHelper';
import { Plane3D } from '@edit/spare/geometry/space/Plane3D';
import { Plane3DUtil } from '@edit/spare/geometry/space/Plane3DUtil';
import { Point3DUtil } from '@edit/spare/geometry/space/Point3DUtil';

const at = (x: number, y: number, z: number): Vector3 => new Vector3(x, y, z);
const rounded = ({ x, y, z }: Vector3): number[] => [x, y, z].map((value) => Math.round(value * 1e6) / 1e6 + 0);

describe('directions', () => {
  test('angles are signed about an axis and rotations run the same way', () => {
    expect(Vector3DUtil.angle(at(1, 0, 0), at(0, 1, 0), at(0, 0, 1))).toBeCloseTo(Math.PI / 2);
    expect(Vector3DUtil.angle(at(1, 0, 0), at(0, 1, 0), at(0, 0, -1))).toBeCloseTo(-Math.PI / 2);
    expect(rounded(Vector3DUtil.rotate(at(1, 0, 0), Vector3DHelper.Z_AXIS, 90))).toEqual([0, 1, 0]);
  });

  test.each([
    [2, 0, 0, [0, 2, 4, 6, 8]],
    [2, 1, 1, [1, 3.5, 6, 8.5]],
    [9, 1, 1, []],
  ])('points every %d mm between offsets %d and %d', (step, start, end, expected) => {
    const points = Vector3DUtil.getVector3Ds(at(0, 0, 0), at(10, 0, 0), step, start, end);
    expect(points.map((p) => rounded(p)[0])).toEqual(expected);
  });
});

describe('transforms', () => {
  test('one helper turns after the present transform, the other before it', () => {
    const moved = (): Matrix4 => {
      const m = new Matrix4();
      Matrix4Helper.appendTranslation(m, 10, 0, 0);
      return m;
    };
    const after = moved();
    Matrix4Helper.appendRotationZ(after, Math.PI / 2);
    expect(rounded(Matrix4Helper.transformVector(after, at(1, 0, 0)))).toEqual([0, 11, 0]);
    const before = Matrix4LiteHelper.appendRotation(moved(), Math.PI / 2, Vector3DHelper.Z_AXIS);
    expect(rounded(Matrix4LiteHelper.transformVector(before, at(1, 0, 0)))).toEqual([10, 1, 0]);
  });

  test('a turn about a pivot, and flat coordinate lists', () => {
    const m = new Matrix4();
    Matrix4Helper.appendRotationZ(m, Math.PI, at(5, 0, 0));
    const out = [7];
    Matrix4Helper.transformVectors(m, [6, 0, 0, 5, 0, 1], out);
    expect(out.map((value) => Math.round(value) + 0)).toEqual([7, 4, 0, 0, 5, 0, 1]);
    Matrix4Helper.transformVectors(m, [6, 0], out);
    expect(out).toHaveLength(7);
  });
});

describe('planes', () => {
  test('are built from points, intercepts or coefficients', () => {
    expect(rounded(new Plane3D().normal)).toEqual([0, 0, 1]);
    expect(rounded(new Plane3D(at(0, 0, 0), at(0, 1, 0), at(1, 0, 0)).normal)).toEqual([0, 0, -1]);
    const { A, B, C, D, u, v, w } = new Plane3D(1, 2, 3);
    expect([A, B, C, D, u, v, w]).toEqual([6, 3, 2, -6, 1, 2, 3]);
  });

  test.each([
    ['points in line', [at(0, 0, 0), at(1, 0, 0), at(-1, 0, 0)], '构成平面的三个点不能共线！'],
    ['no direction', [0, 0, 0, 5], '平面参数A,B,C不能同时为0！'],
    ['an unknown form', [1], '参数个数不正确，最多为 0,3,4 个！'],
  ])('%s is refused', (_case, args, message) => {
    expect(() => new Plane3D(...args)).toThrow(message);
  });

  test('distance is metric for unit normals only, the foot of the perpendicular always right', () => {
    const plane = new Plane3D(0, 0, 2, -2);
    expect(Plane3DUtil.distance(plane, at(0, 0, 3))).toBe(1);
    expect(rounded(Plane3DUtil.projectPoint(plane, at(0, 0, 3)))).toEqual([0, 0, 1]);
  });

  test('relations between planes', () => {
    const ground = new Plane3D();
    expect(Plane3DUtil.nexus(ground, new Plane3D(0, 0, 2, 0))).toBe(2);
    expect(Plane3DUtil.nexus(ground, new Plane3D(0, 0, 1, -1))).toBe(0);
    expect(Plane3DUtil.nexus(ground, new Plane3D(1, 0, 0, 0))).toBe(1);
  });

  test.each([
    ['through the origin', [1, -2, 3, 0]],
    ['along the x axis', [0, 1, -1, -4]],
    ['upright', [0, 1, 0, -7]],
  ])('a plane %s moves with its points', (_case, coefficients) => {
    const plane = new Plane3D(...coefficients);
    const m = new Matrix4();
    Matrix4Helper.appendRotationX(m, 0.7);
    Matrix4Helper.appendTranslation(m, 3, 4, 5);
    const moved = plane.clone();
    moved.h5transform(m);
    const foot = Plane3DUtil.projectPoint(plane, at(11, -3, 8));
    expect(Plane3DUtil.distance(moved, Matrix4Helper.transformVector(m, foot))).toBeCloseTo(0, 9);
    const above = Vector3DHelper.add(foot, plane.normal);
    expect(Plane3DUtil.distance(moved, Matrix4Helper.transformVector(m, above))).toBeCloseTo(1, 9);
  });
});

test('points change between a plane and space', () => {
  const frame = [at(5, 5, 5), at(2, 0, 0), at(0, 0, 2)] as const;
  const flat = Point3DUtil.fromD3ToD2(at(6, 5, 8), ...frame);
  expect(flat).toEqual({ x: 2, y: 6 });
  expect(rounded(Point3DUtil.fromD2ToD3(flat, ...frame))).toEqual([6, 5, 8]);
  expect(() => Point3DUtil.fromD3ToD2(at(6, 6, 8), ...frame)).toThrow('要转换的点不在参考空间平面坐标系的平面上！');
});

test('a box never turns inside out', () => {
  const box = new BoundBox(0, 0, 0, 10, 5, 2);
  box.minX = 12;
  expect([box.minX, box.x, box.length]).toEqual([10, 10, 0]);
  box.maxY = -1;
  expect([box.maxY, box.width]).toEqual([0, 0]);
  box.z = 4;
  expect([box.minZ, box.maxZ]).toEqual([4, 6]);
});

describe('matrices of any size', () => {
  test.each([
    ['nothing', [], 2, 2, [1, 0, 0, 1]],
    ['an order', [1], 2, 2, [1, 0, 0, 1]],
    ['rows and columns', [2, 3], 2, 3, [1, 1, 1, 1, 1, 1]],
    ['elements that are no numbers', [2, 2, ['x', 'x', 5, 6]], 2, 2, [1, 0, 5, 6]],
    ['rows of unequal length', [[[1], [4, 5]]], 2, 2, [1, 0, 4, 5]],
  ])('from %s', (_form, args, rows, columns, source) => {
    const m = new KXMatrix(...args);
    expect([m.numRow, m.numColumn, m.source]).toEqual([rows, columns, source]);
  });

  test('inverses, also where a pivot is zero', () => {
    for (const elements of [[4, 7, 2, 6], [0, 1, 1, 0], [5], [2, 0, 0, 1, 0, 3, 0, 0, 0, 0, 0, 4, 0, 0, 5, 0]]) {
      const order = Math.sqrt(elements.length);
      const m = new KXMatrix(order, order, elements);
      const unit = KXMatrixUtil.multiply(m, KXMatrixUtil.invert(m)!).source;
      unit.forEach((value, i) => expect(value).toBeCloseTo(i % (order + 1) ? 0 : 1, 12));
    }
    expect(KXMatrixUtil.invert(new KXMatrix(1, 2, 2, 4))).toBeNull();
    expect(new KXMatrix(1, 2, 2, 4).determinant).toBe(false);
  });

  test('products and transposes', () => {
    const m = new KXMatrix(2, 3, [1, 2, 3, 4, 5, 6]);
    expect(KXMatrixUtil.transpose(m).source).toEqual([1, 4, 2, 5, 3, 6]);
    expect(KXMatrixUtil.multiply(m, KXMatrixUtil.transpose(m)).source).toEqual([14, 32, 32, 77]);
    expect(() => KXMatrixUtil.multiply(m, m)).toThrow('矩阵a的列数必须与矩阵b的行数相等 ！');
    expect(new KXMatrix(1, 2, 3, 4).algebraSum).toBe(-2);
  });
});
