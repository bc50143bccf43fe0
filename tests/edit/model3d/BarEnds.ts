import { triangulate } from '@edit/geometry/lib/triangulate';
import type { D3ExportGeometry } from '@edit/model3d/export/D3ExportGeometry';
import type { D3SectionData } from '@edit/model3d/geometry/D3SectionData';
import type { D3ProfileMesh } from '@edit/model3d/scene/D3ProfileMesh';
import { type Box3, DoubleSide, MeshBasicMaterial, Raycaster, Vector3 } from 'three';

/** How far beyond a bar's end is looked for what it meets, in mm. */
const BEYOND = 0.1;
/** Points of a triangle, as shares of its corners: odd ones, so that no line of sight runs along an edge. */
const POINTS = [
  [0.31, 0.33, 0.36],
  [0.83, 0.08, 0.09],
  [0.08, 0.84, 0.08],
  [0.07, 0.09, 0.84],
] as const;

/** Where the bars of a model end, and whether anything is there. */
export class BarEnds {
  private readonly ray = new Raycaster();

  /** @param wall what the design fills: the wall begins there */
  constructor(
    private readonly bars: readonly D3ProfileMesh[],
    private readonly wall: Box3,
  ) {
    const solid = new MeshBasicMaterial({ side: DoubleSide }); // lines of sight leave bars, too
    for (const bar of bars) bar.material = solid;
  }

  /**
   * Ends of a bar that meet nothing. Mitred ends must meet their neighbour with the whole section, others with some of it.
   * @returns their names
   */
  loose(bar: D3ProfileMesh, section: D3SectionData): string[] {
    const ends = pointsOf(section).map(([x, y]) => this.endsAt(bar, x, y));
    return ['A', 'B'].filter((_, i) => {
      const met = ends.filter((end) => this.meets(bar, end[i]!)).length;
      const isMitred = (i ? bar.lapB : bar.lapA).startsWith('45');
      return isMitred ? met < ends.length : !met;
    });
  }

  /** Just beyond the place where a point of the section leaves the bar, at either end. */
  private endsAt(bar: D3ProfileMesh, x: number, y: number): Vector3[] {
    // The line along the bar, as a very narrow strip.
    const { sweep } = bar as unknown as { sweep: (outlines: number[][]) => D3ExportGeometry };
    const { uvs, vertices } = sweep.call(bar, [[x, y, x + 0.001, y]]);
    const along = Array.from({ length: uvs.length / 2 }, (_, i) => i).sort((a, b) => uvs[2 * a + 1]! - uvs[2 * b + 1]!);
    const places = along.map((i) => new Vector3().fromArray(vertices, 3 * i).applyMatrix4(bar.matrixWorld));
    return [places, places.toReversed()].map((line) => {
      const end = line[0]!;
      const inner = line.find((place) => place.distanceTo(end) > BEYOND)!;
      return end.clone().addScaledVector(end.clone().sub(inner).normalize(), BEYOND);
    });
  }

  private meets({ uid }: D3ProfileMesh, point: Vector3): boolean {
    return !this.wall.containsPoint(point) || this.bars.some((other) => other.uid !== uid && this.isIn(other, point));
  }

  /** Bars are open at their ends, so the line of sight runs across the wall: it leaves once more than it enters. */
  private isIn(bar: D3ProfileMesh, point: Vector3): boolean {
    this.ray.set(point, new Vector3(0, 1, 0).transformDirection(bar.matrixWorld));
    return this.ray.intersectObject(bar, false).length % 2 === 1;
  }
}

function pointsOf({ polylines }: D3SectionData): [x: number, y: number][] {
  return polylines.flatMap(({ isInside, vertexs }) => {
    if (isInside) return [];
    const corners = triangulate(
      Array.from({ length: vertexs.length / 2 - 1 }, (_, i) => ({ x: vertexs[2 * i]!, y: vertexs[2 * i + 1]! })),
    );
    return Array.from({ length: corners.length / 3 }, (_, i) => corners.slice(3 * i, 3 * i + 3)).flatMap((triangle) =>
      POINTS.map((shares): [number, number] => [
        triangle.reduce((sum, { x }, k) => sum + shares[k]! * x, 0),
        triangle.reduce((sum, { y }, k) => sum + shares[k]! * y, 0),
      ]),
    );
  });
}

/** Edges of one triangle only that lie at neither end of the bar: gaps in its surface. */
export function openEdgesInside({ geometry: { attributes, index }, height, planes }: D3ProfileMesh): number {
  const { position } = attributes;
  const keyOf = (i: number): string =>
    [position!.getX(i), position!.getY(i), position!.getZ(i)].map((value) => Math.round(value * 100)).join();
  const edges = new Map<string, number[]>();
  for (let i = 0; i < index!.count; i++) {
    const [a, b] = [index!.getX(i), index!.getX(i % 3 === 2 ? i - 2 : i + 1)];
    const [first, second] = [keyOf(a), keyOf(b)].sort();
    if (first === second) continue;
    const key = `${first} ${second}`;
    edges.set(key, [...(edges.get(key) ?? []), a, b]);
  }
  const atEnd = (i: number): boolean => {
    const point = new Vector3().fromBufferAttribute(position!, i);
    if (Math.abs(point.z) < 0.1 || Math.abs(point.z - height) < 0.1) return true;
    return planes.some((cut) => {
      const distance =
        cut &&
        point
          .clone()
          .sub(cut.point as Vector3)
          .dot(new Vector3().copy(cut.normal as Vector3));
      return distance !== null && Math.abs(distance) < 0.1;
    });
  };
  return [...edges.values()].filter((ends) => ends.length === 2 && !ends.every(atEnd)).length;
}
