import type { PointLike } from '@edit/geometry/plane/Point';

/** The shares of a line, from its start on, that run outside of some boxes, which may be turned. */
export function freeStretches(
  start: PointLike,
  end: PointLike,
  boxes: readonly (readonly PointLike[])[],
): [from: number, to: number][] {
  const hidden = boxes.flatMap((corners) => insideOf(start, end, corners) ?? []);
  const free: [number, number][] = [];
  let at = 0;
  for (const { from, to } of hidden.sort((a, b) => a.from - b.from)) {
    if (from > at) free.push([at, from]);
    at = Math.max(at, to);
  }
  if (at < 1) free.push([at, 1]);
  return free;
}

/** Where a line enters a box and leaves it: each side of the box cuts off what lies beyond. */
function insideOf(
  start: PointLike,
  end: PointLike,
  corners: readonly PointLike[],
): { from: number; to: number } | null {
  let [from, to] = [0, 1];
  for (const [i, b] of corners.entries()) {
    const a = corners.at(i - 1)!;
    // Positive on the side of the box, whose corners run clockwise.
    const depth = ({ x, y }: PointLike): number => (b.x - a.x) * (y - a.y) - (b.y - a.y) * (x - a.x);
    const [first, last] = [depth(start), depth(end)];
    if (first <= 0 && last <= 0) return null;
    if (first < 0) from = Math.max(from, first / (first - last));
    else if (last < 0) to = Math.min(to, first / (first - last));
  }
  return from < to ? { from, to } : null;
}
