import { type Colour, colour, Painter } from '../painter/Painter';

/** In pixels, of which one counts as a millimetre: wide enough for a bar, long enough for the eye not to see it repeat. */
export const GRAIN_SIZE = { width: 128, height: 512 };

/** A fixed value between 0 and 1 for each point of a grid. */
function valueAt(x: number, y: number, seed: number): number {
  let mixed = Math.imul(x + seed * 57, 374761393) ^ Math.imul(y + seed * 131, 668265263);
  mixed = Math.imul(mixed ^ (mixed >>> 13), 1274126177);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 2 ** 32;
}

/**
 * Soft random hills, as many across and along a bar as told; they go on without a seam at all sides.
 * @param bars so many lie beside each other
 */
function hills(onBar: number, along: number, seed: number, bars: number): (x: number, y: number) => number {
  const across = onBar * bars;
  const ease = (share: number): number => share * share * (3 - 2 * share);
  return (x, y) => {
    const [u, v] = [(x / GRAIN_SIZE.width) * onBar, (y / GRAIN_SIZE.height) * along];
    const [left, top] = [Math.floor(u), Math.floor(v)];
    const at = (i: number, j: number): number => valueAt((left + i) % across, (top + j) % along, seed);
    const [s, t] = [ease(u - left), ease(v - top)];
    const upper = at(0, 0) + (at(1, 0) - at(0, 0)) * s;
    const lower = at(0, 1) + (at(1, 1) - at(0, 1)) * s;
    return upper + (lower - upper) * t;
  };
}

/**
 * Planed wood with its grain upright, which is along the bar.
 * @param bars wide: four make a square, as catalogs show it
 */
export function woodGrain(light: string, dark: string, bars = 1): Uint8Array {
  const width = bars * GRAIN_SIZE.width;
  const [from, to] = [colour(light), colour(dark)];
  const bend = hills(2, 3, 1, bars);
  const [broad, fine, pores] = [hills(7, 4, 2, bars), hills(34, 7, 3, bars), hills(96, 22, 4, bars)];
  const painter = new Painter(width, GRAIN_SIZE.height);
  painter.cover((x, y): Colour => {
    const shifted = (x + 14 * bend(x, y) + width) % width;
    // A dark pore here and there, on streaks within broad bands.
    const pore = Math.max(pores(shifted, y) - 0.72, 0) * 1.6;
    const share = Math.min(0.5 * broad(shifted, y) + 0.32 * fine(shifted, y) + pore, 1) * 0.85;
    const level = Math.round(share * 24) / 24; // few colours, so that the picture stays small
    return [0, 1, 2].map((i) => from[i as 0]! + (to[i as 0]! - from[i as 0]!) * level) as unknown as Colour;
  });
  return painter.png();
}
