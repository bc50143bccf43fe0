import { points, rectangle } from './outlines';
import { colour, Painter, type Colour, type Point } from './Painter';

/** Textures are square; where they repeat, in 3D, a pixel counts as a millimetre. */
const SIZE = 128;
/** Wires stay sharp when they are stretched over a whole sash. */
const MESH_SIZE = 512;

function tile(draw: (painter: Painter) => void, size = SIZE): Uint8Array {
  const painter = new Painter(size, size);
  draw(painter);
  return painter.png();
}

function mix(from: Colour, to: Colour, share: number): Colour {
  const at = (i: 0 | 1 | 2): number => from[i] + (to[i] - from[i]) * share;
  return [at(0), at(1), at(2)];
}

/** A slanting gradient with one soft edge of light; it is stretched over a pane. `tint` colours coated glass. */
export function glassTile(tint?: string): Uint8Array {
  const [light, dark, shade] = [colour('#e6f0f4'), colour('#c3d8e1'), colour(tint ?? '#c3d8e1')];
  const white = colour('#ffffff');
  return tile((painter) =>
    painter.cover((x, y) => {
      const slant = (x * 0.5 + y) / (SIZE * 1.5);
      const glass = mix(mix(light, dark, slant), shade, tint ? 0.3 : 0);
      // The light ends along a line from the lower left to the upper right.
      const edge = Math.min(Math.max((x + y - SIZE * 0.72) / 3, 0), 1);
      return mix(glass, white, 0.28 * (1 - edge));
    }),
  );
}

/** Drawn over the glass, so all but clear: toughened glass shows a few faint streaks. */
export function technicsTile(streaks: boolean): Uint8Array {
  return tile((painter) => {
    if (!streaks) return;
    const bands = points([20, 10, 38, 4, 96, 14]).map(([at, width]) =>
      points([at, SIZE, at + SIZE / 2, 0, at + SIZE / 2 + width, 0, at + width, SIZE]),
    );
    painter.fill(bands, colour('#7fb2c9', 0.22));
  });
}

/** A veil with a hint of threads: stretched over a sash, where single ones are too fine to be seen. */
export function screenTile(gap: number): Uint8Array {
  return tile((painter) => {
    painter.cover(colour('#59626b', 0.34));
    const lines: Point[][] = [];
    for (let at = gap / 2; at < SIZE; at += gap) lines.push(points([at, 0, at, SIZE]), points([0, at, SIZE, at]));
    painter.stroke(lines, colour('#59626b', 0.12), { width: 1 });
  });
}

const WIRE = colour('#4d565f');

/** Steel wire, or bars that run from top to bottom; stretched over a sash. */
export function meshTile(bars: boolean): Uint8Array {
  return tile((painter) => {
    if (bars) {
      const gap = MESH_SIZE / 6;
      for (let x = gap / 2; x < MESH_SIZE; x += gap) {
        painter.fill([rectangle(x - 12, 0, x + 12, MESH_SIZE)], colour('#8a949e'));
        painter.fill([rectangle(x - 8, 0, x, MESH_SIZE)], colour('#d5dbe0'));
      }
      return;
    }
    // Sashes are about twice as high as wide: there the wires make squares, and are equally thick.
    for (let x = 32; x < MESH_SIZE; x += 64) painter.fill([rectangle(x - 4, 0, x + 4, MESH_SIZE)], WIRE);
    for (let y = 16; y < MESH_SIZE; y += 32) painter.fill([rectangle(0, y - 2, MESH_SIZE, y + 2)], WIRE);
  }, MESH_SIZE);
}

/** A painted surface, hardly uneven. */
export function paintTile(hex: string): Uint8Array {
  const base = colour(hex);
  return tile((painter) =>
    painter.cover((x, y) => {
      const grain = (Math.sin(x * 12.9898 + y * 78.233) * 43758.5453) % 1;
      return [base[0] + grain * 1.5, base[1] + grain * 1.5, base[2] + grain * 1.5];
    }),
  );
}
