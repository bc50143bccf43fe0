import type { Point } from './Painter';

/** From a flat list of x and y. */
export function points(list: readonly number[]): Point[] {
  return Array.from({ length: list.length / 2 }, (_, i) => [list[i * 2]!, list[i * 2 + 1]!]);
}

export function rectangle(left: number, top: number, right: number, bottom: number): Point[] {
  return [
    [left, bottom],
    [left, top],
    [right, top],
    [right, bottom],
  ];
}

/** Points on a circle, angles in degrees: 0 right, 90 up. */
export function arc(centre: Point, radius: number, from: number, to: number, steps = 24): Point[] {
  return Array.from({ length: steps + 1 }, (_, step) => {
    const angle = ((from + ((to - from) * step) / steps) * Math.PI) / 180;
    return [even(centre[0] + radius * Math.cos(angle)), even(centre[1] - radius * Math.sin(angle))];
  });
}

/** Without the last digits: a chord from 180° to 0° would end on two rows of pixels. */
const even = (value: number): number => Math.round(value * 1e6) / 1e6;

/** From one point to another on an arc that rises to the left of the way, seen with y down; straight without a height. */
export function arcOver(from: Point, to: Point, height: number): Point[] {
  if (!height) return [from, to];
  const [dx, dy] = [to[0] - from[0], to[1] - from[1]];
  const chord = Math.hypot(dx, dy);
  const radius = (chord ** 2 / 4 + height ** 2) / (2 * height);
  const down = (radius - height) / chord;
  const centre: Point = [from[0] + dx / 2 - dy * down, from[1] + dy / 2 + dx * down];
  const angleOf = ([x, y]: Point): number => (Math.atan2(centre[1] - y, x - centre[0]) * 180) / Math.PI;
  const [start, end] = [angleOf(from), angleOf(to)];
  const turn = height > 0 ? (end - start - 360) % 360 : (end - start + 360) % 360;
  return arc(centre, Math.abs(radius), start, start + turn);
}

/** A rectangle with round corners. */
export function rounded(left: number, top: number, right: number, bottom: number, radius: number): Point[] {
  return [
    ...arc([left + radius, top + radius], radius, 180, 90, 8),
    ...arc([right - radius, top + radius], radius, 90, 0, 8),
    ...arc([right - radius, bottom - radius], radius, 0, -90, 8),
    ...arc([left + radius, bottom - radius], radius, -90, -180, 8),
  ];
}

export interface Bounds {
  readonly left: number;
  readonly top: number;
  readonly right: number;
  readonly bottom: number;
}

export function boundsOf(points: readonly Point[]): Bounds {
  const xs = points.map(([x]) => x);
  const ys = points.map(([, y]) => y);
  return { left: Math.min(...xs), top: Math.min(...ys), right: Math.max(...xs), bottom: Math.max(...ys) };
}

/** The outline moved inward. @param distance of all sides, or of the one between two points */
export function inset(outline: readonly Point[], distance: number | ((from: Point, to: Point) => number)): Point[] {
  const next = (i: number): Point => outline[(i + 1) % outline.length]!;
  const area = outline.reduce((sum, [x, y], i) => sum + x * next(i)[1] - next(i)[0] * y, 0);
  const sign = area > 0 ? 1 : -1;
  // Every side as a point on it and its direction.
  const sides = outline.map(([x, y], i) => {
    const [dx, dy] = [next(i)[0] - x, next(i)[1] - y];
    const length = Math.hypot(dx, dy) || 1;
    const move = sign * (typeof distance === 'number' ? distance : distance([x, y], next(i)));
    return { x: x - (dy / length) * move, y: y + (dx / length) * move, dx: dx / length, dy: dy / length, move };
  });
  return sides.flatMap((side, i): Point[] => {
    const before = sides[(i + sides.length - 1) % sides.length]!;
    const cross = before.dx * side.dy - before.dy * side.dx;
    if (Math.abs(cross) < 1e-6) {
      // One goes on where the other ends, with a step where they have moved differently.
      const step = before.move - side.move;
      const here: Point = [side.x, side.y];
      return step ? [[side.x - side.dy * step, side.y + side.dx * step], here] : [here];
    }
    const way = ((side.x - before.x) * side.dy - (side.y - before.y) * side.dx) / cross;
    return [[before.x + before.dx * way, before.y + before.dy * way]];
  });
}
