import type { D3MatData } from '../D3MatData';
import type { D3ExportGeometry } from './D3ExportGeometry';

/** Geometries by the name of their material, and the materials under the same names. */
export class D3ExportBucket {
  geom: Record<string, D3ExportGeometry[]> = {};
  material: Record<string, D3MatData> = {};

  /** True while no geometry holds a triangle. */
  get empty(): boolean {
    return !Object.values(this.geom).some((group) => group.some((geometry) => geometry.numTriangles > 0));
  }

  add(geometry: D3ExportGeometry, material: D3MatData): void {
    (this.geom[material.name] ??= []).push(geometry);
    this.material[material.name] = material;
  }
}
