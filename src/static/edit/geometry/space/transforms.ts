import type { Vector3Like } from './Vector3';

/** Elements of a 4x4 transform, column by column. */
export type Elements = readonly number[];

// prettier-ignore
export const translation = (x: number, y: number, z: number): Elements => [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, x, y, z, 1];

export const scaling = (x: number, y: number, z: number): Elements => [x, 0, 0, 0, 0, y, 0, 0, 0, 0, z, 0, 0, 0, 0, 1];

/** @param angle in radians @param axis of unit length, through the pivot or else the origin */
export function rotation(angle: number, { x, y, z }: Vector3Like, pivot?: Vector3Like | null): Elements {
  const c = Math.cos(angle);
  const s = Math.sin(angle);
  const t = 1 - c;
  // prettier-ignore
  const turn = [
    t * x * x + c, t * x * y + s * z, t * x * z - s * y, 0,
    t * x * y - s * z, t * y * y + c, t * y * z + s * x, 0,
    t * x * z + s * y, t * y * z - s * x, t * z * z + c, 0,
    0, 0, 0, 1,
  ];
  if (!pivot) return turn;
  return product(translation(pivot.x, pivot.y, pivot.z), product(turn, translation(-pivot.x, -pivot.y, -pivot.z)));
}

/** For column vectors b applies first, then a. */
export function product(a: Elements, b: Elements): number[] {
  const result = new Array<number>(16);
  for (let column = 0; column < 16; column += 4)
    for (let row = 0; row < 4; row++)
      result[column + row] =
        a[row]! * b[column]! +
        a[row + 4]! * b[column + 1]! +
        a[row + 8]! * b[column + 2]! +
        a[row + 12]! * b[column + 3]!;
  return result;
}
