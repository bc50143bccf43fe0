/** A point or a direction in space. The 3D renderer's vectors have the same fields, so they pass for these. */
export interface Vector3Like {
  x: number;
  y: number;
  z: number;
}

export class Vector3 implements Vector3Like {
  constructor(
    public x = 0,
    public y = 0,
    public z = 0,
  ) {}

  static from({ x, y, z }: Vector3Like): Vector3 {
    return new Vector3(x, y, z);
  }
}

/** Homogeneous: w is 1 for points and 0 for directions. */
export class Vector4 extends Vector3 {
  constructor(
    x = 0,
    y = 0,
    z = 0,
    public w = 1,
  ) {
    super(x, y, z);
  }
}
