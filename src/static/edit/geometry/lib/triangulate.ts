import earcut from 'earcut';
import type { PointLike } from '../plane/Point';

/** Smallest turn that makes a point of an outline a corner, as twice the area it adds, in mm². */
const STRAIGHT = 1e-6;

/**
 * Cuts a face into triangles, as three points after one another. Outlines may run either way and repeat points, as
 * drawings do; what encloses nothing gives no triangles.
 */
export function triangulate<T extends PointLike>(outline: readonly T[], holes: readonly (readonly T[])[] = []): T[] {
  const rings = [outline, ...holes].map(corners);
  if (rings[0]!.length < 3) return [];
  const points = rings[0]!.slice();
  const starts: number[] = [];
  for (const hole of rings.slice(1)) {
    if (hole.length < 3) continue;
    starts.push(points.length);
    points.push(...hole);
  }
  const ids = earcut(
    points.flatMap(({ x, y }) => [x, y]),
    starts,
  );
  return ids.map((id) => points[id]!);
}

/** Without repeated points and points on straight edges: sides that are built on the corners then share all of them. */
function corners<T extends PointLike>(ring: readonly T[]): T[] {
  const points = ring.filter((p, i) => {
    const before = ring[i ? i - 1 : ring.length - 1]!;
    return ring.length === 1 || p.x !== before.x || p.y !== before.y;
  });
  return points.filter((p, i) => {
    const a = points[i ? i - 1 : points.length - 1]!;
    const b = points[(i + 1) % points.length]!;
    return Math.abs((p.x - a.x) * (b.y - p.y) - (p.y - a.y) * (b.x - p.x)) > STRAIGHT;
  });
}
