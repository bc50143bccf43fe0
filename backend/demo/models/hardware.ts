import { Geometry, type Vector } from './Geometry';

export const STEEL = { colour: [0.4, 0.4, 0.4], roughness: 0.32, metalness: 0.9 } as const;

type Pebble = readonly [low: Vector, high: Vector, radius: number];

/** Solid parts of brushed steel around a point on the face of a bar; y points away from the user. */
const shape = (...parts: readonly Pebble[]): Geometry => {
  const geometry = new Geometry();
  for (const part of parts) geometry.pebble(...part);
  return geometry;
};

/** Stays on its bar while the lever turns. */
export const handlePlate = (): Geometry => shape([[-15, -8, 10], [15, 0, 75], 3.9]);
/** Hangs down while the sash is locked. */
export const handleLever = (): Geometry =>
  shape([[-7, -37, 36], [7, -5, 50], 6.9], [[-9, -40, -75], [9, -27, 53], 6.4]);

export function handle(): Geometry {
  const both = handlePlate();
  both.append(handleLever());
  return both;
}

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
