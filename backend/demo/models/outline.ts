/** Across a bar: `u` inward from its start line, `y` outward from the indoor face of the frame, in mm. */
type Point = readonly [u: number, y: number];

/** A strip of a bar's surface, with the directions in which its two borders face. */
export interface Strip {
  readonly from: Point;
  readonly to: Point;
  readonly facing: readonly [Point, Point];
  /** Way along the outline at both borders, for the texture. */
  readonly way: readonly [number, number];
}

/** Steps of a round edge, enough for a soft light on it. */
const STEPS = 3;

/**
 * The strips of a closed outline with eased edges: the thin line of light along them tells a bar from a sheet of paper.
 * @param flat u and y of each corner; all of them are square
 */
export function outline(flat: readonly number[], radius = 1.6): Strip[] {
  const corners = Array.from({ length: flat.length / 2 }, (_, i): Point => [flat[i * 2]!, flat[i * 2 + 1]!]);
  const at = (i: number): Point => corners[(i + corners.length) % corners.length]!;
  const area = corners.reduce((sum, [u, y], i) => sum + u * at(i + 1)[1] - at(i + 1)[0] * y, 0);
  const side = Math.sign(area);

  /** Points with the direction that the surface faces there. */
  const ring: { point: Point; facing: Point }[] = [];
  corners.forEach((corner, i) => {
    const [before, after] = [direction(at(i - 1), corner), direction(corner, at(i + 1))];
    const outside = ([u, y]: Point): Point => [y * side, -u * side];
    const room = Math.min(distance(at(i - 1), corner), distance(corner, at(i + 1))) / 2;
    const cut = Math.min(radius, room);
    const turn = before[0] * after[1] - before[1] * after[0];
    const start: Point = [corner[0] - before[0] * cut, corner[1] - before[1] * cut];
    // Towards the middle of the rounding: inside of a convex corner, outside of a hollow one.
    const [nu, ny] = outside(before);
    const way = Math.sign(turn) * side;
    const centre: Point = [start[0] - nu * cut * way, start[1] - ny * cut * way];
    for (let step = 0; step <= STEPS; step++) {
      const angle = ((step / STEPS) * Math.PI * Math.sign(turn)) / 2;
      const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
      const facing: Point = [nu * cos - ny * sin, nu * sin + ny * cos];
      const point: Point = [centre[0] + facing[0] * cut * way, centre[1] + facing[1] * cut * way];
      ring.push({ point, facing });
    }
  });

  let way = 0;
  return ring.map(({ point, facing }, i) => {
    const next = ring[(i + 1) % ring.length]!;
    const start = way;
    way += distance(point, next.point);
    return { from: point, to: next.point, facing: [facing, next.facing], way: [start, way] };
  });
}

function direction(from: Point, to: Point): Point {
  const length = distance(from, to);
  return [(to[0] - from[0]) / length, (to[1] - from[1]) / length];
}

const distance = (a: Point, b: Point): number => Math.hypot(b[0] - a[0], b[1] - a[1]);
