import { D3Util } from './D3Util';

/** An outline of a cross-section, as flat lists x0, y0, x1, y1 … in both directions. */
export class D3Poly2DInfo {
  /** Counter-clockwise. */
  vertexs: readonly number[];
  reverse: readonly number[];
  maxX = -1e22;
  minX = 1e22;
  maxY = -1e22;
  minY = 1e22;
  /** A hole in another outline. */
  isInside = false;

  constructor(points: readonly number[]) {
    const turned = points.slice();
    D3Util.reverseVertex(turned);
    [this.vertexs, this.reverse] = D3Util.isClockwise(points) ? [turned, points] : [points, turned];
    for (let i = 0; i < points.length; i += 2) {
      this.minX = Math.min(this.minX, points[i]!);
      this.maxX = Math.max(this.maxX, points[i]!);
      this.minY = Math.min(this.minY, points[i + 1]!);
      this.maxY = Math.max(this.maxY, points[i + 1]!);
    }
  }

  /** Whether its bounds hold those of another. */
  covers({ maxX, minX, maxY, minY }: D3Poly2DInfo): boolean {
    return this.minX <= minX && this.maxX >= maxX && this.minY <= minY && this.maxY >= maxY;
  }
}
