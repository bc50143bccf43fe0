import type { Strip } from './outline';
import { GRAIN_SIZE } from './woodGrain';

/** In mm: x to the right, y outward, z up. */
export type Vector = readonly [x: number, y: number, z: number];
/** In the plane of a frame: x to the right, z up. */
export type Place = readonly [x: number, z: number];

/** What a texture covers across and along a bar. */
const TILE = GRAIN_SIZE;
/** Below this angle, in radians, two pieces of an arch look like one. */
const SMOOTH = 0.45;

/** The triangles of one material. */
export class Geometry {
  readonly vertices: number[] = [];
  readonly normals: number[] = [];
  readonly uvs: number[] = [];
  readonly ids: number[] = [];

  /** Four corners in a ring, each with the direction in which the surface faces there. */
  quad(corners: readonly Vector[], facing: readonly Vector[], uvs: readonly Place[]): void {
    const first = this.vertices.length / 3;
    for (const corner of corners) this.vertices.push(...corner);
    for (const normal of facing) this.normals.push(...normal);
    for (const uv of uvs) this.uvs.push(...uv);
    const across = cross(minus(corners[1]!, corners[0]!), minus(corners[3]!, corners[0]!));
    const order = dot(across, facing[0]!) >= 0 ? [0, 1, 2, 0, 2, 3] : [0, 2, 1, 0, 3, 2];
    this.ids.push(...order.map((i) => first + i));
  }

  /** Bars with mitred corners along a closed path, which runs counter-clockwise as seen from indoors. */
  ring(path: readonly Place[], strips: readonly Strip[]): void {
    const sides = sidesOf(path);
    for (const [i, side] of sides.entries()) {
      const [before, after] = [sides.at(i - 1)!, sides[(i + 1) % sides.length]!];
      this.bar(side, [meet(before, side), meet(side, after)], strips, [
        isSmooth(before, side) ? half(before, side) : side.inward,
        isSmooth(side, after) ? half(side, after) : side.inward,
      ]);
    }
  }

  /** A bar along a line, cut square at both ends; its outline lies to the left of the way. */
  straight(from: Place, to: Place, strips: readonly Strip[]): void {
    const side = sideOf(from, to);
    this.bar(side, [side.inward, side.inward], strips, [side.inward, side.inward]);
  }

  /**
   * A thin slab that fills a closed path without notches, its texture stretched over it.
   * @param columns into which a rectangle is cut
   */
  slab(path: readonly Place[], depths: readonly [near: number, far: number], columns = 1): void {
    const [xs, zs] = [path.map(([x]) => x), path.map(([, z]) => z)];
    const [left, top] = [Math.min(...xs), Math.max(...zs)];
    const [width, height] = [Math.max(...xs) - left, top - Math.min(...zs)];
    const pieces =
      columns === 1
        ? [path]
        : Array.from({ length: columns }, (_, i): Place[] => {
            const [from, to] = [left + (width * i) / columns, left + (width * (i + 1)) / columns];
            return [
              [from, top - height],
              [to, top - height],
              [to, top],
              [from, top],
            ];
          });
    depths.forEach((depth, isFar) => {
      for (const piece of pieces) {
        const first = this.vertices.length / 3;
        for (const [x, z] of piece) {
          this.vertices.push(x, depth, z);
          this.normals.push(0, isFar ? 1 : -1, 0);
          this.uvs.push((x - left) / width, (top - z) / height);
        }
        for (let i = 2; i < piece.length; i++)
          this.ids.push(first, first + (isFar ? i : i - 1), first + (isFar ? i - 1 : i));
      }
    });
  }

  /** A box with round edges; a radius of half its thinnest side makes a rod. */
  pebble(low: Vector, high: Vector, radius: number): void {
    const steps = 4;
    const near = low.map((value) => value + radius) as unknown as Vector;
    const far = high.map((value) => value - radius) as unknown as Vector;
    // Every face of a cube is blown up to a ball, whose eighths then move to the corners of the box.
    const angles = Array.from({ length: steps + 1 }, (_, i) => Math.tan((i / steps - 0.5) * (Math.PI / 2)));
    const stops = [...angles.slice(0, steps / 2 + 1), ...angles.slice(steps / 2)];
    for (const axis of [0, 1, 2])
      for (const side of [-1, 1])
        for (let i = 1; i < stops.length; i++)
          for (let j = 1; j < stops.length; j++) {
            const at = ([a, b]: readonly [number, number]): [Vector, Vector] => {
              const way = [0, 0, 0];
              way[axis] = side;
              way[(axis + 1) % 3] = stops[a]!;
              way[(axis + 2) % 3] = stops[b]!;
              const length = Math.hypot(...way);
              const facing = way.map((value) => value / length) as unknown as Vector;
              const isHigh = [0, 0, 0];
              isHigh[axis] = side > 0 ? 1 : 0;
              isHigh[(axis + 1) % 3] = a > steps / 2 ? 1 : 0;
              isHigh[(axis + 2) % 3] = b > steps / 2 ? 1 : 0;
              const point = facing.map(
                (value, k) => (isHigh[k] ? far : near)[k]! + value * radius,
              ) as unknown as Vector;
              return [point, facing];
            };
            const corners = (
              [
                [i - 1, j - 1],
                [i, j - 1],
                [i, j],
                [i - 1, j],
              ] as const
            ).map(at);
            this.quad(
              corners.map(([point]) => point),
              corners.map(([, facing]) => facing),
              corners.map(() => [0, 0]),
            );
          }
  }

  /** The same seen through a change of place: frames of a bay stand at an angle, others are bent. */
  move(place: (point: Vector) => Vector, turn: (direction: Vector, at: Vector) => Vector): Geometry {
    const moved = new Geometry();
    for (let i = 0; i < this.vertices.length; i += 3) {
      const point = this.vertices.slice(i, i + 3) as unknown as Vector;
      moved.vertices.push(...place(point));
      moved.normals.push(...turn(this.normals.slice(i, i + 3) as unknown as Vector, point));
    }
    moved.uvs.push(...this.uvs);
    moved.ids.push(...this.ids);
    return moved;
  }

  append({ ids, normals, vertices, uvs }: Geometry): void {
    const first = this.vertices.length / 3;
    for (const value of vertices) this.vertices.push(value);
    for (const value of normals) this.normals.push(value);
    for (const value of uvs) this.uvs.push(value);
    for (const index of ids) this.ids.push(first + index);
  }

  /** @param ends how far a point of the outline moves at both ends, for each mm inward */
  private bar(
    { from, to, along, length }: Side,
    ends: readonly [Place, Place],
    strips: readonly Strip[],
    inward: readonly [Place, Place],
  ): void {
    const point = (end: 0 | 1, [u, y]: readonly [number, number]): Vector => {
      const [x, z] = end ? to : from;
      return [x + ends[end][0] * u, y, z + ends[end][1] * u];
    };
    const facing = (end: 0 | 1, [u, y]: readonly [number, number]): Vector => [
      inward[end][0] * u,
      y,
      inward[end][1] * u,
    ];
    // Where a mitre shortens the bar, its texture ends earlier instead of shrinking.
    const way = (end: 0 | 1, u: number): number =>
      ((end ? length : 0) + (ends[end][0] * along[0] + ends[end][1] * along[1]) * u) / TILE.height;
    for (const strip of strips)
      this.quad(
        [point(0, strip.from), point(1, strip.from), point(1, strip.to), point(0, strip.to)],
        [
          facing(0, strip.facing[0]),
          facing(1, strip.facing[0]),
          facing(1, strip.facing[1]),
          facing(0, strip.facing[1]),
        ],
        [
          [strip.way[0] / TILE.width, way(0, strip.from[0])],
          [strip.way[0] / TILE.width, way(1, strip.from[0])],
          [strip.way[1] / TILE.width, way(1, strip.to[0])],
          [strip.way[1] / TILE.width, way(0, strip.to[0])],
        ],
      );
  }
}

interface Side {
  readonly from: Place;
  readonly to: Place;
  readonly along: Place;
  readonly inward: Place;
  readonly length: number;
}

function sideOf(from: Place, to: Place): Side {
  const length = Math.hypot(to[0] - from[0], to[1] - from[1]);
  const along: Place = [(to[0] - from[0]) / length, (to[1] - from[1]) / length];
  return { from, to, along, inward: [-along[1], along[0]], length };
}

const sidesOf = (path: readonly Place[]): Side[] => path.map((from, i) => sideOf(from, path[(i + 1) % path.length]!));

/** How far the corner of two sides moves when both move one mm inward. */
function meet({ inward: a }: Side, { inward: b }: Side): Place {
  const share = 1 + a[0] * b[0] + a[1] * b[1];
  return [(a[0] + b[0]) / share, (a[1] + b[1]) / share];
}

function half(a: Side, b: Side): Place {
  const [x, z] = meet(a, b);
  const length = Math.hypot(x, z);
  return [x / length, z / length];
}

const isSmooth = ({ along: a }: Side, { along: b }: Side): boolean => a[0] * b[0] + a[1] * b[1] > Math.cos(SMOOTH);

/** The path moved inward, each side by a distance of its own. */
export function inset(path: readonly Place[], distance: (side: number) => number): Place[] {
  const sides = sidesOf(path);
  return sides.map((side, i) => {
    const before = sides.at(i - 1)!;
    const [a, b] = [distance((i + sides.length - 1) % sides.length), distance(i)];
    const turn = before.along[0] * side.along[1] - before.along[1] * side.along[0];
    if (Math.abs(turn) < 1e-4) return [side.from[0] + side.inward[0] * b, side.from[1] + side.inward[1] * b];
    // Along the earlier side as far as the later one has moved, and the other way round.
    return [
      side.from[0] + (side.along[0] * a - before.along[0] * b) / turn,
      side.from[1] + (side.along[1] * a - before.along[1] * b) / turn,
    ];
  });
}

const minus = (a: Vector, b: Vector): Vector => [a[0] - b[0], a[1] - b[1], a[2] - b[2]];
const dot = (a: Vector, b: Vector): number => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];
const cross = (a: Vector, b: Vector): Vector => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];
