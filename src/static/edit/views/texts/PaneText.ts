import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { MOST_STEPS, type MovableText, toAndFro } from './MovableText';
import { TextSprite } from './TextSprite';

/** So many steps more go down than up: names of panes in a row stand alike. */
const BELOW = 4;

/** A text in a pane, `h5bounds`. Where it would cover something, it stands below or above its place, else aside. */
export abstract class PaneText extends TextSprite implements MovableText {
  /** Between the strokes of a symbol it would be read as a part of that. */
  readonly air = 0.3;

  *ways({ width, height }: Rectangle): Generator<PointLike> {
    const { h5bounds: pane } = this;
    if (!pane) return yield { x: 0, y: 0 };
    const step = Math.min(width, height) / 2;
    const [aside, steps] = [(pane.right - pane.left) / 4, Math.min((pane.bottom - pane.top) / step, MOST_STEPS)];
    for (const x of toAndFro(aside, aside))
      for (let i = 0; i <= steps; i++) {
        yield { x, y: i * step };
        if (i > BELOW) yield { x, y: (BELOW - i) * step };
      }
  }

  suits(box: Rectangle): boolean {
    const { h5bounds: pane } = this;
    if (!pane) return true;
    return box.left > pane.left && box.right < pane.right && box.top > pane.top && box.bottom < pane.bottom;
  }
}
