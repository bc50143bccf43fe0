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
}
