import type { Container } from 'pixi.js';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';

/** The upright box around a part of an object, in the coordinates of something that holds the object. */
export function boxIn(holder: Container, object: Container, { left, top, right, bottom }: RectangleLike): Rectangle {
  let [x, y] = [(left + right) / 2, (top + bottom) / 2];
  let [width, height] = [right - left, bottom - top];
  for (let each: Container | null = object; each && each !== holder; each = each.parent) {
    each.updateLocalTransform();
    const { a, b, c, d, tx, ty } = each.localTransform;
    [x, y] = [a * x + c * y + tx, b * x + d * y + ty];
    [width, height] = [Math.abs(a) * width + Math.abs(c) * height, Math.abs(b) * width + Math.abs(d) * height];
  }
  return new Rectangle(x - width / 2, y - height / 2, width, height);
}
