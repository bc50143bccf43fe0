import { NoInstance } from '@edit/framework/core/NoInstance';
import { Base64Util } from '@edit/framework/utils/Base64Util';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import { polyEdit } from '@edit/geometry/lib/tooler';
import { triangulate } from '@edit/geometry/lib/triangulate';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Vector3Like } from '@edit/geometry/space/Vector3';

/** Room above and below a face that is cut into strips, in mm. */
const MARGIN = 100;

/** What the 3D code shares. Flat lists hold x0, y0, x1, y1 … */
export class D3Util extends NoInstance {
  /** Puts the values into "{0}", "{1}" … of the template. */
  static format(template: string, ...values: unknown[]): string {
    return template.replace(/\{(\d+)\}/g, (_match, i) => String(values[Number(i)]));
  }

  /** A new resource name: the prefix and 32 hexadecimal digits. */
  static generate(prefix = 'W'): string {
    return prefix + UIDUtil.createUID().replaceAll('-', '');
  }

  static getFileName(path: string): string {
    return path.slice(path.lastIndexOf('/') + 1);
  }

  /** Of the file that an address names, with its dot; addresses come from outside, and the name goes into archives. */
  static getExtension1(address: string): string {
    return /\.[a-z0-9]+$/i.exec(D3Util.getFileName(address.split(/[?#]/)[0]!))?.[0] ?? '.jpeg';
  }

  static dataURL2Blob(url: string): Blob | null {
    const [head, data, ...more] = url.split(',');
    if (data === undefined || more.length) return null;
    return new Blob([Base64Util.decodeBytes(data)], { type: /:(.*?);/.exec(head!)?.[1] ?? 'image/jpeg' });
  }

  /** Whether no point lies outside the closed polygon. */
  static polygonInOther(points: readonly number[], polygon: readonly number[]): boolean {
    for (let i = 0; i < points.length; i += 2)
      if (!D3Util.ptInPolygon(points[i]!, points[i + 1]!, polygon)) return false;
    return true;
  }

  /** 1 inside the closed polygon and on its edges, else 0. */
  static ptInPolygon(x: number, y: number, polygon: readonly number[]): 0 | 1 {
    let inside: 0 | 1 = 0;
    for (let i = 0; i + 4 <= polygon.length; i += 2) {
      const [x1, y1, x2, y2] = [polygon[i]!, polygon[i + 1]!, polygon[i + 2]!, polygon[i + 3]!];
      if (D3Util.ptInSegment(x, y, x1, y1, x2, y2)) return 1;
      if (D3Util.isRayIntersect(x, y, x1, y1, x2, y2)) inside = inside ? 0 : 1;
    }
    return inside;
  }

  static ptInSegment(x: number, y: number, x1: number, y1: number, x2: number, y2: number): boolean {
    if ((x - x1) * (y2 - y1) !== (y - y1) * (x2 - x1)) return false;
    return Math.min(x1, x2) <= x && x <= Math.max(x1, x2) && Math.min(y1, y2) <= y && y <= Math.max(y1, y2);
  }

  /** Whether a ray to the right meets the segment. An end at the ray's height counts for the segment that comes from below. */
  static isRayIntersect(x: number, y: number, x1: number, y1: number, x2: number, y2: number): boolean {
    if (y1 < y === y2 < y) return false;
    return x2 - ((x2 - x1) * (y2 - y)) / (y2 - y1) >= x;
  }

  /** Scales lengths in mm to the size of a texture. */
  static calcUV(out: number[], raw: readonly number[], width: number, height: number, u = 0, v = 0): void {
    for (let i = 0; i < raw.length; i += 2) {
      out[i] = (raw[i]! + u) / width;
      out[i + 1] = (raw[i + 1]! + v) / height;
    }
  }

  /** Of the face a, b, c, with length 1; 0 when it has no area. */
  static calcNormal(a: Vector3Like, b: Vector3Like, c: Vector3Like, out: Vector3Like): void {
    const [ux, uy, uz] = [b.x - a.x, b.y - a.y, b.z - a.z];
    const [vx, vy, vz] = [c.x - a.x, c.y - a.y, c.z - a.z];
    const [x, y, z] = [uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx];
    const length = Math.hypot(x, y, z) || 1;
    out.x = x / length;
    out.y = y / length;
    out.z = z / length;
  }

  /** In place. */
  static reverseVertex(points: number[]): void {
    for (let i = 0, j = points.length - 2; i < j; i += 2, j -= 2) {
      [points[i], points[j]] = [points[j]!, points[i]!];
      [points[i + 1], points[j + 1]] = [points[j + 1]!, points[i + 1]!];
    }
  }

  /** With y pointing up. */
  static isClockwise(points: readonly number[]): boolean {
    let twice = 0;
    for (let i = 0; i < points.length; i += 2) {
      const next = (i + 2) % points.length;
      twice += points[i]! * points[next + 1]! - points[next]! * points[i + 1]!;
    }
    return twice < 0;
  }

  /**
   * A face cut into upright strips, each as triangles: three points after one another.
   * @param width of the whole face, from x = 0
   */
  static segmentPolygon(points: readonly PointLike[], width: number, height: number, count: number): PointLike[][] {
    const step = width / count;
    return Array.from({ length: count }, (_, k) => {
      const [left, right] = [k * step, (k + 1) * step];
      const [low, high] = [-MARGIN, height + MARGIN];
      const strip = [
        { x: left, y: low },
        { x: right, y: low },
        { x: right, y: high },
        { x: left, y: high },
      ];
      // Both rings have to run the same way.
      const isClockwise = D3Util.isClockwise(points.flatMap(({ x, y }) => [x, y]));
      const pieces = polyEdit([isClockwise ? strip.reverse() : strip], [points], 0);
      return pieces.flatMap((ring) => triangulate(ring.map(({ X: x, Y: y }) => ({ x, y }))));
    });
  }

  /** Without the points that repeat an earlier one. */
  static filterVertex<T extends PointLike>(points: readonly T[], digits = -1): T[] {
    const kept: T[] = [];
    for (const p of points)
      if (!kept.some((q) => MathUtil.equal(p.x, q.x, digits) && MathUtil.equal(p.y, q.y, digits))) kept.push(p);
    return kept;
  }
}
