import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { MOST_STEPS, type MovableText } from './MovableText';
import { TextSprite } from './TextSprite';

/** So many steps more go down than up: names of panes in a row stand alike. */
const BELOW = 4;

/** A text in a pane, `h5bounds`. Where it would cover something, it stands below or above its place, else aside. */
export abstract class PaneText extends TextSprite implements MovableText {
  /** Between the strokes of a symbol it would be read as a part of that. */
  readonly air = 0.3;

  *ways({ bottom, height, left, right, top, width }: Rectangle): Generator<PointLike> {
    const { h5bounds: pane } = this;
    if (!pane) return yield { x: 0, y: 0 };
    const step = Math.min(width, height) / 2;
    const [up, down] = [top - pane.top, pane.bottom - bottom];
    const aside = (pane.right - pane.left) / 4;
    for (const x of [0, aside, -aside])
      if (left + x > pane.left && right + x < pane.right)
        for (let i = 0; i <= MOST_STEPS; i++) {
          const [below, above] = [i * step, (i - BELOW) * step];
          if (below > down && above > up) break;
          if (below < down && below > -up) yield { x, y: below };
          if (i > BELOW && above < up) yield { x, y: -above };
        }
  }
}
