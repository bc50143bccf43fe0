import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { type MovableText, toAndFro } from './MovableText';
import { TextSprite } from './TextSprite';

/** A text in a pane, `h5bounds`. Where it would cover something, it stands below or above its place, else aside. */
export abstract class PaneText extends TextSprite implements MovableText {
  *ways({ width, height }: Rectangle): Generator<PointLike> {
    const { h5bounds: pane } = this;
    if (!pane) return yield { x: 0, y: 0 };
    const line = Math.min(width, height);
    for (const x of toAndFro((pane.right - pane.left) / 4, (pane.right - pane.left) / 4))
      for (const y of toAndFro(line / 2, pane.bottom - pane.top)) yield { x, y };
  }

  suits(box: Rectangle): boolean {
    const { h5bounds: pane } = this;
    if (!pane) return true;
    return box.left > pane.left && box.right < pane.right && box.top > pane.top && box.bottom < pane.bottom;
  }
}
