/** Bounds that the first point sets on every side. */
export class D3BoundsBox {
  minX = 1e22;
  minY = 1e22;
  minZ = 1e22;
  maxX = -1e22;
  maxY = -1e22;
  maxZ = -1e22;
}
