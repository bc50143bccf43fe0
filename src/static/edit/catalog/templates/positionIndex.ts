/**
 * The edge that a position names: the number after its last "_", so that "K_2" and "S_2" are both edge 2. "-1" is no
 * edge, and an empty position is edge 0.
 */
export const positionIndex = (position: string): number => Number(position.slice(position.lastIndexOf('_') + 1));
