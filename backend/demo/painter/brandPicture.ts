import { rounded } from './outlines';
import { colour, Painter, type Point } from './Painter';

/** The brand's mark, which is the product's own: a window whose right half opens. */
export function brandPicture(size = 160): Uint8Array {
  const painter = new Painter(size, size);
  const unit = size / 40;
  const draw = (points: readonly Point[], closed = false): void =>
    painter.stroke([points.map(([x, y]): Point => [x * unit, y * unit])], colour('#196ad2'), {
      width: 2.6 * unit,
      closed,
    });
  draw(rounded(2.3, 2.3, 37.7, 37.7, 3), true);
  draw([
    [15, 2.3],
    [15, 37.7],
  ]);
  draw([
    [15.6, 3],
    [37, 20],
    [15.6, 37],
  ]);
  return painter.png();
}
