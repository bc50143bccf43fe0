/** Half of the room's width, height and depth; its middle is where the model stands. */
const [WIDTH, HEIGHT, DEPTH] = [10, 6, 10];
const WALL = 0.42;
const CEILING = 0.76;
const FLOOR = 0.12;

/** Something bright on a wall: its middle and half its size, level and upright. */
interface Light {
  readonly at: readonly [number, number];
  readonly half: readonly [number, number];
  readonly light: number;
}

/** Where x or z leads to from the middle. */
const LIGHTS: Readonly<Record<'+x' | '-x' | '+z' | '-z', readonly Light[]>> = {
  // Two windows behind the viewer, whose image panes show, and a narrow one on the right for the edges.
  '+z': [
    { at: [-3.6, 1.5], half: [1.2, 2.2], light: 4.4 },
    { at: [-0.9, 1.5], half: [1.2, 2.2], light: 4.4 },
  ],
  '+x': [{ at: [3, 1], half: [1.2, 3.5], light: 1.8 }],
  // The same from the other side, for a model that is turned round.
  '-z': [{ at: [4.5, 1.6], half: [2.5, 3], light: 3 }],
  '-x': [{ at: [-4, 1], half: [1.5, 3], light: 2 }],
};

/** From 0 to 1 across a border that is as wide as told. */
function smooth(edge: number, width: number): number {
  const share = Math.min(Math.max(edge / width + 0.5, 0), 1);
  return share * share * (3 - 2 * share);
}

/**
 * How bright the room is in a direction: x to the right, y up, z toward the viewer at the start.
 * @param blur softens all borders, as a share of the distance
 */
export function lightOf(x: number, y: number, z: number, blur: number): number {
  // Towards the ceiling and the floor, walls take on something of their light.
  const rise = y / (Math.sqrt(x * x + z * z) + 1e-6) / 0.6;
  const soft = Math.max(blur * 4, 0.3);
  let light = WALL + (CEILING - WALL) * smooth(rise - 1, soft) + (FLOOR - WALL) * smooth(-rise - 1, soft);

  // The wall that is met first, and where.
  const [toX, toY, toZ] = [Math.abs(x) / WIDTH, Math.abs(y) / HEIGHT, Math.abs(z) / DEPTH];
  if (toY > toX && toY > toZ) return light;
  const isSide = toX > toZ;
  const distance = 1 / (isSide ? toX : toZ);
  const width = Math.max(blur, 0.02) * distance;
  const [level, upright] = [(isSide ? z : x) * distance, y * distance];
  for (const { at, half, light: bright } of LIGHTS[isSide ? (x > 0 ? '+x' : '-x') : z > 0 ? '+z' : '-z']) {
    const inside =
      smooth(half[0] - Math.abs(level - at[0]), width) * smooth(half[1] - Math.abs(upright - at[1]), width);
    light += (bright - light) * inside;
  }
  return light;
}
