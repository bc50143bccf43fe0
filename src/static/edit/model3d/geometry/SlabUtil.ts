import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { D3ExportGeometry } from '../export/D3ExportGeometry';
import { D3Util } from './D3Util';
import { PolygonClipUtil, type WallShape } from './PolygonClipUtil';

const BACK = new Vector3(0, -1, 0);
const FRONT = new Vector3(0, 1, 0);

/**
 * Faces of panes and walls. They stand in x and z, their thickness runs along y. Texture coordinates are in mm from the
 * upper left corner.
 */
export class SlabUtil extends NoInstance {
  /** @param triangles of the outline, three points after one another */
  static flat(triangles: readonly PointLike[], thickness: number, left: number, top: number): D3ExportGeometry {
    const geometry = new D3ExportGeometry();
    for (let i = 0; i + 2 < triangles.length; i += 3) {
      const corners = turnLeft(triangles.slice(i, i + 3));
      if (!corners) continue;
      for (const [normal, y] of [
        [BACK, 0],
        [FRONT, thickness],
      ] as const) {
        const [a, b, c] = corners.map((p) => geometry.addVertex({ x: p.x, y, z: p.y }, p.x - left, top - p.y, normal));
        geometry.ids.push(...(normal === BACK ? [a!, b!, c!] : [a!, c!, b!]));
      }
    }
    return geometry;
  }

  /**
   * A pane of a frame that is bent in plan.
   * @param strips the pane cut into upright strips, as triangles
   * @param start places the pane on the frame
   * @param step turns by one strip
   */
  static bent(
    strips: readonly (readonly PointLike[])[],
    { length, width, height }: { length: number; width: number; height: number },
    start: Matrix4Like,
    step: Matrix4Like,
  ): D3ExportGeometry {
    const geometry = new D3ExportGeometry();
    const stripWidth = length / strips.length;
    [0, width].forEach((y, face) => {
      let from = Matrix4Helper.transformVector(start, new Vector3(0, y, 0));
      strips.forEach((triangles, k) => {
        const to = Matrix4Helper.transformVector(step, from);
        const place = (p: PointLike): Vector3Like => {
          const t = (p.x - k * stripWidth) / stripWidth;
          return { x: from.x + (to.x - from.x) * t, y: from.y + (to.y - from.y) * t, z: from.z + p.y };
        };
        for (let i = 0; i + 2 < triangles.length; i += 3) {
          const corners = turnLeft(triangles.slice(i, i + 3));
          if (!corners) continue;
          if (face) corners.reverse();
          const places = corners.map(place) as [Vector3Like, Vector3Like, Vector3Like];
          const normal = new Vector3();
          D3Util.calcNormal(...places, normal);
          corners.forEach((p, n) => geometry.ids.push(geometry.addVertex(places[n]!, p.x, height - p.y, normal)));
        }
        from = to;
      });
    });
    return geometry;
  }

  /** A wall with its sides, also those of its openings. */
  static wall(shape: WallShape, thickness: number): D3ExportGeometry {
    const triangles = PolygonClipUtil.shapeToPolygon(shape);
    const { left, bottom: top } = PolygonClipUtil.getBoundInfo(shape.outside[0] ?? []);
    const geometry = SlabUtil.flat(triangles, thickness, left.position, top.position);
    for (const ring of PolygonClipUtil.shapeToSide(shape)) {
      ring.forEach((a, i) => {
        const b = ring[(i + 1) % ring.length]!;
        const length = Math.hypot(b.x - a.x, b.y - a.y);
        const corners = [
          [{ x: a.x, y: 0, z: a.y }, 0, 0],
          [{ x: b.x, y: 0, z: b.y }, 0, length],
          [{ x: b.x, y: thickness, z: b.y }, thickness, length],
          [{ x: a.x, y: thickness, z: a.y }, thickness, 0],
        ] as const;
        const normal = new Vector3();
        D3Util.calcNormal(corners[0][0], corners[1][0], corners[2][0], normal);
        const [o, s, p, e] = corners.map(([place, u, v]) => geometry.addVertex(place, u, v, normal));
        geometry.ids.push(o!, s!, e!, s!, p!, e!);
      });
    }
    return geometry;
  }
}

/** The corners counter-clockwise; null when the triangle has no area. */
function turnLeft([a, b, c]: readonly PointLike[]): PointLike[] | null {
  const twice = (b!.x - a!.x) * (c!.y - a!.y) - (b!.y - a!.y) * (c!.x - a!.x);
  return twice ? (twice > 0 ? [a!, b!, c!] : [a!, c!, b!]) : null;
}
