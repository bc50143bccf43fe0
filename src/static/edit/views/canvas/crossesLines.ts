import { type GraphicsPath, Polygon } from 'pixi.js';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import type { Surface } from './Surface';

/** Whether one of the lines drawn on a surface runs through a box, in the coordinates of the surface's parent. */
export function crossesLines(surface: Surface, box: RectangleLike): boolean {
  surface.updateLocalTransform();
  const { localTransform: to } = surface;
  for (const { data } of surface.context.instructions) {
    const { path } = data as { path?: GraphicsPath };
    for (const { shape } of path?.shapePath.shapePrimitives ?? []) {
      if (!(shape instanceof Polygon)) continue;
      const { points } = shape;
      for (let i = 2; i < points.length; i += 2) {
        const a = to.apply({ x: points[i - 2]!, y: points[i - 1]! });
        const b = to.apply({ x: points[i]!, y: points[i + 1]! });
        if (crosses(a.x, b.x - a.x, a.y, b.y - a.y, box)) return true;
      }
    }
  }
  return false;
}

/** Narrows the stretch of the line that lies between the sides, one pair after the other. */
function crosses(x: number, dx: number, y: number, dy: number, { left, right, top, bottom }: RectangleLike): boolean {
  let [from, to] = [0, 1];
  for (const [at, way, low, high] of [
    [x, dx, left, right],
    [y, dy, top, bottom],
  ] as const) {
    if (way === 0) {
      if (at <= low || at >= high) return false;
      continue;
    }
    const [a, b] = [(low - at) / way, (high - at) / way];
    from = Math.max(from, Math.min(a, b));
    to = Math.min(to, Math.max(a, b));
  }
  return from < to;
}
