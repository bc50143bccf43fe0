import { boundsOf, points } from './outlines';
import { colour, Painter, type Point } from './Painter';

/**
 * The cross-section of a profile, indoors at the bottom. `parts`: for each half of a profile its contour, then the
 * chambers, as flat x, y lists.
 */
export function sectionPicture(parts: readonly (readonly (readonly number[])[])[], size = 120): Uint8Array {
  const painter = new Painter(size, size);
  const shapes = parts.map((lists) => lists.map(points));
  const { left, top, right, bottom } = boundsOf(shapes.flat(2));
  const scale = (size - 16) / Math.max(right - left, bottom - top);
  const fit = ([x, y]: Point): Point => [
    size / 2 + (x - (left + right) / 2) * scale,
    size / 2 - (y - (top + bottom) / 2) * scale,
  ];
  for (const [contour, ...chambers] of shapes) {
    const walls = [contour!.map(fit), ...chambers.map((chamber) => chamber.map(fit).reverse())];
    painter.fill(walls, colour('#c8d0da'));
    painter.stroke(walls, colour('#4a5666'), { width: 2, closed: true });
  }
  return painter.png();
}
