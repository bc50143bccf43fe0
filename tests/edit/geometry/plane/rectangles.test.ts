import { expect, test } from 'vitest';
import { Matrix } from '@edit/geometry/plane/Matrix';
import { Matrix2DHelper } from '@edit/geometry/plane/Matrix2DHelper';
import { Rect2D } from '@edit/geometry/plane/Rect2D';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { Matrix2DUtil } from '@edit/spare/geometry/plane/Matrix2DUtil';

const values = ({ x, y, width, height }: Rectangle): number[] => [x, y, width, height];

test('the edges of a rectangle move one by one', () => {
  const rect = new Rect2D(10, 20, 100, 50);
  const { size, bottomRight } = rect;
  rect.left = 0;
  expect([rect.x, rect.right, rect.width]).toEqual([0, 110, 110]);
  rect.x = 5;
  expect([rect.left, rect.right, rect.width]).toEqual([5, 115, 110]);
  rect.bottom = 100;
  rect.width = 7;
  expect([size.x, size.y, bottomRight.x, bottomRight.y]).toEqual([7, 80, 12, 100]);
  expect(values(new Rect2D(null, undefined, NaN).toRenderer())).toEqual([0, 0, 0, 0]);
  expect(values(Rect2D.inflate(new Rectangle(0, 0, 100, 50), 6, 2))).toEqual([-3, -1, 106, 52]);
});

test('scaled and turned about the centre', () => {
  const rect = new Rectangle(0, 0, 100, 50);
  expect(values(RectangleUtil.scale(rect, 0.25, 0.25))).toEqual([37.5, 18.75, 25, 12.5]);
  expect(values(RectangleUtil.scale(rect, -1, 1))).toEqual([100, 0, -100, 50]);
  const turned = values(RectangleUtil.rotate(rect, Math.PI / 2));
  [25, -25, 50, 100].forEach((value, i) => expect(turned[i]).toBeCloseTo(value, 9));
  expect(RectangleUtil.validate(new Rectangle(0, 0, Infinity, 1))).toBe(false);
});

test('a transform about a pivot, then a further one', () => {
  const matrix = new Matrix();
  Matrix2DUtil.transform(matrix, 5, 0, 1, 1, Math.PI / 2, 10, 0);
  expect(matrix.apply({ x: 20, y: 0 }).x).toBeCloseTo(15, 12);
  expect(matrix.apply({ x: 20, y: 0 }).y).toBeCloseTo(10, 12);
  Matrix2DHelper.concat(matrix, new Matrix(2, 0, 0, 3, 1, 0));
  expect(Matrix2DHelper.transformPoint(matrix, { x: 20, y: 0 }).x).toBeCloseTo(31, 12);
});
