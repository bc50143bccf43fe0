import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { Matrix4, type Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { D3VertexData } from '../D3VertexData';
import { D3ExportGeometry } from '../export/D3ExportGeometry';
import { D3SplitUtil } from './D3SplitUtil';

/** The plane that a bar's end is cut by. What its normal points to stays. */
export interface CutPlane {
  readonly point: Vector3Like;
  readonly normal: Vector3Like;
}

/** At the bar's ends A and B; null where the end is square. */
export type Cuts = readonly [CutPlane | null, CutPlane | null];

/** How a bar follows a frame that is bent in plan. */
export interface Bend {
  readonly numSegment: number;
  /** From the bar's own coordinates to its start on the frame. */
  readonly startMatrix: Matrix4Like;
  /** One step's turn about the frame's upright axis. */
  readonly sweepMatrix: Matrix4Like;
  /** Rise of one step, in mm. */
  readonly sweepOffsetZ: number;
}

/** An arch between the ends of its chord. */
export interface Arch {
  /** Half of what the bar turns, in radians. */
  readonly halfRadian: number;
  readonly radius: number;
  readonly numSegment: number;
  readonly start: Matrix4;
  readonly sweep: Matrix4;
}

/** Outlines of a cross-section as flat lists, counter-clockwise about what is solid. */
type Outlines = readonly (readonly number[])[];

/** Where one point of the section passes: its places, and how far each is along the bar. */
interface Track {
  readonly points: readonly Vector3[];
  readonly along: readonly number[];
}

/** Arcs turn in steps of so many mm at most, unless they would need too many. */
const STEP = 100;
const MOST_STEPS = 16;
/**
 * Each step is drawn in halves: so a half circle looks round, and the top of an arch is as high as it was drawn. Their
 * common points count once, so that this takes no more of them.
 */
const HALVES = 2;
/** How far from its ends a sweep can be cut by their planes, in mm and as a share of its length: the rest is whole. */
const CUT = 400;
const CUT_SHARE = 0.25;

/**
 * Sweeps cross-sections along bars. Texture coordinates are in mm: round the outline, then along the bar. The ends stay
 * open.
 */
export class SweepUtil extends NoInstance {
  /** Two for every 100 mm that are begun, from 2 to 32; a finer sweep has more. */
  static countSteps(length: number, pieces = HALVES): number {
    return pieces * Math.min(Math.max(Math.ceil(Math.abs(length) / STEP), 1), MOST_STEPS);
  }

  /** A straight bar, from z = 0 to its length. */
  static line(outlines: Outlines, section: Matrix4Like, length: number, cuts: Cuts): D3ExportGeometry {
    return sweep(outlines, cuts, 1, (point) => {
      const start = Matrix4Helper.transformVector(section, point);
      return { points: [start, new Vector3(start.x, start.y, length)], along: [0, length] };
    });
  }

  /** An arched bar: its ends lie on the z axis, its middle beside it by the rise, towards -x when that is positive. */
  static arcZ(outlines: Outlines, section: Matrix4Like, arch: Arch | null, cuts: Cuts): D3ExportGeometry {
    if (!arch) return new D3ExportGeometry();
    return sweep(outlines, cuts, arch.numSegment, (point) => {
      const start = Matrix4Helper.transformVector(arch.start, Matrix4Helper.transformVector(section, point));
      return follow(start, arch.numSegment, (p) => Matrix4Helper.transformVector(arch.sweep, p));
    });
  }

  /** None for an arch without rise or chord. @param pieces of each step: an even number */
  static archOf(rise: number, chord: number, pieces = HALVES): Arch | null {
    const r = Math.abs(rise);
    if (!(r > 0) || !(chord > 0)) return null;
    const halfRadian = Math.PI - 2 * Math.atan((0.5 * chord) / r);
    const radius = (0.5 * chord) / Math.sin(halfRadian);
    const numSegment = SweepUtil.countSteps(2 * halfRadian * radius, pieces);
    const side = rise > 0 ? 1 : -1;
    const pivot = new Vector3(side * (radius - r), 0, 0.5 * chord);
    const start = new Matrix4();
    const step = new Matrix4();
    Matrix4Helper.appendRotationY(start, -side * halfRadian);
    Matrix4Helper.appendRotationY(step, (side * 2 * halfRadian) / numSegment, pivot);
    return { halfRadian, radius, numSegment, start, sweep: step };
  }

  /** A bar of a frame that is bent in plan, in the coordinates of that frame. */
  static arcY(outlines: Outlines, section: Matrix4Like, bend: Bend, cuts: Cuts): D3ExportGeometry {
    const { numSegment, startMatrix, sweepMatrix, sweepOffsetZ } = bend;
    return sweep(outlines, cuts, numSegment, (point) => {
      const start = Matrix4Helper.transformVector(startMatrix, Matrix4Helper.transformVector(section, point));
      return follow(start, numSegment, (p) => {
        const next = Matrix4Helper.transformVector(sweepMatrix, p);
        next.z += sweepOffsetZ;
        return next;
      });
    });
  }
}

function follow(start: Vector3, steps: number, next: (point: Vector3) => Vector3): Track {
  const points = [start];
  const along = [0];
  for (let k = 0; k < steps; k++) {
    points.push(next(points[k]!));
    along.push(along[k]! + Vector3DHelper.distance(points[k]!, points[k + 1]!));
  }
  return { points, along };
}

function sweep(outlines: Outlines, cuts: Cuts, steps: number, trackOf: (point: Vector3) => Track): D3ExportGeometry {
  const geometry = new D3ExportGeometry();
  const [atA, atB] = cuts.map((plane) => (plane ? [plane] : []));
  const planesAt = ({ along }: Track, step: number): readonly CutPlane[] => {
    const length = along[steps]!;
    const reach = Math.max(CUT, CUT_SHARE * length);
    return [...(along[step]! < reach ? atA! : []), ...(along[step + 1]! > length - reach ? atB! : [])];
  };
  for (const outline of outlines) {
    let before: Track | null = null;
    let u = 0;
    for (let i = 0; i + 1 < outline.length; i += 2) {
      const track = trackOf(new Vector3(outline[i], outline[i + 1], 0));
      const width = before ? Vector3DHelper.distance(before.points[0]!, track.points[0]!) : 0;
      if (before && width) {
        const normals = normalsOf(before, track, steps);
        let isWhole = false;
        for (let k = 0; k < steps; k++) {
          const planes = planesAt(track, k);
          if (planes.length) addCutFace(geometry, before, track, k, u, u + width, normals, planes);
          else {
            if (!isWhole) addEdge(geometry, before, track, k, u, u + width, normals[k]!);
            const [a, b] = addEdge(geometry, before, track, k + 1, u, u + width, normals[k + 1]!);
            geometry.ids.push(a - 2, b - 2, b, a - 2, b, a);
          }
          isWhole = !planes.length;
        }
      }
      u += width;
      before = track;
    }
  }
  return geometry;
}

/** At every place along the strip between two tracks, across both its directions: so an arch looks round. */
function normalsOf(a: Track, b: Track, steps: number): Vector3[] {
  return b.points.map((point, k) => {
    const along = Vector3DHelper.subtract(b.points[Math.min(k + 1, steps)]!, b.points[Math.max(k - 1, 0)]!);
    const normal = Vector3DHelper.crossProduct(Vector3DHelper.subtract(point, a.points[k]!), along);
    const length = Math.hypot(normal.x, normal.y, normal.z) || 1;
    Vector3DHelper.scaleBy(normal, 1 / length);
    return normal;
  });
}

/** The line across the strip between two tracks: the steps on both its sides share its points. */
function addEdge(
  geometry: D3ExportGeometry,
  a: Track,
  b: Track,
  k: number,
  u0: number,
  u1: number,
  normal: Vector3,
): readonly [number, number] {
  const first = geometry.addVertex(a.points[k]!, u0, a.along[k]!, normal);
  return [first, geometry.addVertex(b.points[k]!, u1, b.along[k]!, normal)];
}

/** One step of the strip between two tracks, less what the planes cut off. */
function addCutFace(
  geometry: D3ExportGeometry,
  a: Track,
  b: Track,
  k: number,
  u0: number,
  u1: number,
  normals: readonly Vector3[],
  planes: readonly CutPlane[],
): void {
  const { ids, uvs, vertices } = geometry;
  const first = vertices.length / 3;
  let face = [
    corner(a, k, u0, normals),
    corner(b, k, u1, normals),
    corner(b, k + 1, u1, normals),
    corner(a, k + 1, u0, normals),
  ];
  for (const { point, normal } of planes) {
    face = D3SplitUtil.splitPolygon(face, point, normal);
    if (face.length < 3) return;
  }
  for (const { x, y, z, u, v, nx, ny, nz } of face) {
    vertices.push(x, y, z);
    uvs.push(u, v);
    const length = Math.hypot(nx, ny, nz) || 1;
    geometry.normals.push(nx / length, ny / length, nz / length);
  }
  for (let i = 2; i < face.length; i++) ids.push(first, first + i - 1, first + i);
}

function corner({ points, along }: Track, k: number, u: number, normals: readonly Vector3[]): D3VertexData {
  const { x, y, z } = points[k]!;
  const { x: nx, y: ny, z: nz } = normals[k]!;
  return assign(new D3VertexData(x, y, z, u, along[k]), { nx, ny, nz });
}
