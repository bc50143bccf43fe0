import { rectangle, rounded } from './outlines';
import { colour, Painter, type Point } from './Painter';

/** The brand's mark: a window whose lower panes stand in the water. */
export function brandPicture(size = 160): Uint8Array {
  const painter = new Painter(size, size);
  const unit = size / 16;
  const at = (x: number, y: number): Point => [x * unit, y * unit];
  painter.fill([rounded(0, 0, size, size, unit * 3)], colour('#196ad2'));
  const white = colour('#ffffff');
  const frame = rectangle(3.5 * unit, 3 * unit, 12.5 * unit, 13 * unit);
  const wave = Array.from({ length: 37 }, (_, i): Point => at(3.5 + i / 4, 9.2 + 0.55 * Math.sin(i / 3)));
  painter.fill([[...wave, at(12.5, 13), at(3.5, 13)]], colour('#9cc7f5'));
  painter.stroke([frame], white, { width: unit * 0.9, closed: true });
  painter.stroke([[at(8, 3), at(8, 13)]], white, { width: unit * 0.7 });
  return painter.png();
}
