import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { type Vector3Like, Vector4 } from '@edit/geometry/space/Vector3';
import { D3VertexData } from '../D3VertexData';

/** Cuts faces by planes. */
export class D3SplitUtil extends NoInstance {
  /**
   * The part of a flat face on the side of the plane that the normal points to, points on the plane included.
   * @param q on the plane
   * @param n of any length
   */
  static splitPolygon(points: readonly D3VertexData[], q: Vector3Like, n: Vector3Like): D3VertexData[] {
    for (const point of points) point.side = D3SplitUtil.dotExt(point, q, n);
    const kept: D3VertexData[] = [];
    points.forEach((b, i) => {
      const a = points[i ? i - 1 : points.length - 1]!;
      // The first point leads the list; its edge from the last one closes it.
      if (i && a.side * b.side < 0) kept.push(between(a, b));
      if (b.side >= 0) kept.push(b);
    });
    const first = points[0];
    const last = points.at(-1);
    if (first && last && first.side * last.side < 0) kept.push(between(last, first));
    return kept;
  }

  /** How far a lies from b along n. */
  static dotExt(a: Vector3Like, b: Vector3Like, n: Vector3Like): number {
    return (a.x - b.x) * n.x + (a.y - b.y) * n.y + (a.z - b.z) * n.z;
  }

  static clamp01(x: number): number {
    return Math.min(Math.max(x, 0), 1);
  }

  static scaleVector(a: Vector3Like, b: Vector3Like, t: number): Vector4 {
    return new Vector4(a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t, a.z + (b.z - a.z) * t);
  }
}

/** Where the edge meets the plane that its ends lie on both sides of. */
function between(a: D3VertexData, b: D3VertexData): D3VertexData {
  const t = D3SplitUtil.clamp01(a.side / (a.side - b.side));
  const mix = (key: 'u' | 'v' | 'nx' | 'ny' | 'nz'): number => a[key] + (b[key] - a[key]) * t;
  const { x, y, z } = D3SplitUtil.scaleVector(a, b, t);
  const cut = new D3VertexData(x, y, z, mix('u'), mix('v'));
  return assign(cut, { nx: mix('nx'), ny: mix('ny'), nz: mix('nz') });
}
