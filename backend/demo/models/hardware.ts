import { Geometry, type Vector } from './Geometry';

/** Solid parts of brushed steel around a point on the face of a bar; y points away from whoever uses them. */
const shape = (...boxes: readonly (readonly [low: Vector, high: Vector, radius: number])[]): Geometry => {
  const geometry = new Geometry();
  for (const [low, high, radius] of boxes) geometry.pebble(low, high, radius);
  return geometry;
};

/** Its lever hangs down while the sash is locked. */
export const handle = (): Geometry =>
  shape([[-13, -9, -34], [13, 1, 34], 4], [[-7, -42, -7], [7, -4, 7], 6.9], [[-9, -52, -118], [9, -38, 12], 6.9]);

/** On doors: the lever lies level, over a lock; `side` is where the hinges are. */
export const doorHandle = (side: 1 | -1): Geometry =>
  shape(
    [[-16, -9, -150], [16, 1, 60], 4],
    [[-8, -50, -8], [8, -4, 8], 7.9],
    [[side > 0 ? -11 : -125, -62, -9], [side > 0 ? 125 : 11, -46, 9], 7.9],
    [[-8, -13, -112], [8, -4, -96], 4],
  );

/** The pull of a sliding panel. */
export const pull = (): Geometry =>
  shape(
    [[-11, -6, -95], [11, 1, 95], 3.4],
    [[-6, -24, -80], [6, -14, 80], 4.9],
    [[-5, -18, -72], [5, -2, -60], 4.9],
    [[-5, -18, 60], [5, -2, 72], 4.9],
  );

/** One knuckle, around its axis. */
export const hinge = (): Geometry => shape([[-7, -7, -42], [7, 7, 42], 3.4], [[-5.5, -5.5, -48], [5.5, 5.5, 48], 3]);

/** Opens a sash by a third with every turn. */
export const crank = (): Geometry =>
  shape(
    [[-22, -12, -16], [22, 1, 16], 5],
    [[-5, -34, -5], [5, -8, 5], 4.9],
    [[-5, -40, -5], [72, -30, 5], 4.9],
    [[60, -66, -7], [74, -32, 7], 6.9],
  );
