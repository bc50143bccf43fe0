import type { D3ExportGeometry } from './D3ExportGeometry';

/** Geometries by the name of their material, and the materials under the same names. */
export class D3ExportBucket {
  geom: Record<string, D3ExportGeometry[]> = {};
  material: Record<string, unknown> = {};

  /** True while no geometry holds a triangle. */
  get empty(): boolean {
    return !Object.values(this.geom).some((group) => group.some((geometry) => geometry.numTriangles > 0));
  }
}
