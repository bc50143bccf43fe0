import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import type { Vector3Like } from '@edit/geometry/space/Vector3';

/** Triangles of one mesh as flat lists. */
export class D3ExportGeometry {
  /** x, y, z of each vertex. */
  vertices: number[] = [];
  /** Two for each vertex. */
  uvs: number[] = [];
  /** Three for each vertex. */
  normals: number[] = [];
  /** Three vertices for each triangle. */
  ids: number[] = [];

  get numTriangles(): number {
    return this.ids.length / 3;
  }

  /** @returns the number of the new vertex */
  addVertex({ x, y, z }: Vector3Like, u: number, v: number, normal: Vector3Like): number {
    this.vertices.push(x, y, z);
    this.uvs.push(u, v);
    this.normals.push(normal.x, normal.y, normal.z);
    return this.vertices.length / 3 - 1;
  }

  /** Moves everything; the matrix may turn, move and mirror, but not stretch. */
  transform({ elements: e }: Matrix4Like): this {
    const { vertices, normals } = this;
    for (let i = 0; i < vertices.length; i += 3) {
      const [x, y, z] = [vertices[i]!, vertices[i + 1]!, vertices[i + 2]!];
      const [nx, ny, nz] = [normals[i]!, normals[i + 1]!, normals[i + 2]!];
      for (let row = 0; row < 3; row++) {
        vertices[i + row] = e[row]! * x + e[row + 4]! * y + e[row + 8]! * z + e[row + 12]!;
        normals[i + row] = e[row]! * nx + e[row + 4]! * ny + e[row + 8]! * nz;
      }
    }
    return this;
  }
}
