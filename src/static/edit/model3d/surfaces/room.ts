/** x to the right, y up, z toward the viewer at the start. */
type Direction = readonly [x: number, y: number, z: number];

/** Half of the room's width, height and depth; its middle is where the model stands. */
const WALLS: Direction = [10, 6, 10];
const WALL = 0.42;
const CEILING = 0.95;
const FLOOR = 0.12;

/** Something bright on a wall: the axis that leads to it, its middle and half its size along the other two axes. */
interface Light {
  readonly axis: 0 | 1 | 2;
  readonly side: 1 | -1;
  readonly at: readonly [number, number];
  readonly half: readonly [number, number];
  readonly light: number;
}

const LIGHTS: readonly Light[] = [
  // Two high windows behind the viewer's left shoulder, and a narrow one on the right for the edges.
  { axis: 2, side: 1, at: [-3.6, 1.5], half: [1.2, 2.2], light: 4.4 },
  { axis: 2, side: 1, at: [-0.9, 1.5], half: [1.2, 2.2], light: 4.4 },
  { axis: 0, side: 1, at: [1, 3], half: [3.5, 1.2], light: 1.8 },
  // The same from the other side, for whoever turns the model round.
  { axis: 2, side: -1, at: [4.5, 1.6], half: [2.5, 3], light: 3 },
  { axis: 0, side: -1, at: [1, -4], half: [3, 1.5], light: 2 },
];

const smooth = (edge: number, width: number): number => {
  const share = Math.min(Math.max(edge / width + 0.5, 0), 1);
  return share * share * (3 - 2 * share);
};

/**
 * How bright the room is in a direction.
 * @param blur softens all borders, as a share of the distance
 */
export function lightOf(direction: Direction, blur: number): number {
  // The wall that is met first.
  const reach = direction.map((value, i) => Math.abs(value) / WALLS[i]!);
  const axis = reach.indexOf(Math.max(...reach));
  const side = Math.sign(direction[axis]!);
  const distance = 1 / reach[axis]!;
  const others = [0, 1, 2].filter((i) => i !== axis);
  const [a, b] = others.map((i) => direction[i]! * distance) as [number, number];
  const width = Math.max(blur, 0.02) * distance;

  // Towards the ceiling and the floor, walls take on something of their light.
  const height = direction[1] / Math.hypot(direction[0], direction[2], 1e-6) / 0.6;
  const up = smooth(height - 1, Math.max(blur * 4, 0.3));
  const down = smooth(-height - 1, Math.max(blur * 4, 0.3));
  let light = WALL + (CEILING - WALL) * up + (FLOOR - WALL) * down;
  for (const { at, axis: wall, half, light: bright, side: end } of LIGHTS) {
    if (wall !== axis || end !== side) continue;
    const inside = smooth(half[0] - Math.abs(a - at[0]), width) * smooth(half[1] - Math.abs(b - at[1]), width);
    light += (bright - light) * inside;
  }
  return light;
}
