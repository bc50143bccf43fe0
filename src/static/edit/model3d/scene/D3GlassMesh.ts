import type { PointLike } from '@edit/geometry/plane/Point';
import type { D3MatData } from '../D3MatData';
import { D3FillMesh } from './D3FillMesh';
import { layOver } from './layOver';

/** A pane of glass, with its pattern or print over it. */
export class D3GlassMesh extends D3FillMesh {
  technicsMat: D3MatData | null = null;

  override create(outline: readonly PointLike[]): void {
    super.create(outline);
    layOver(this, this.technicsMat);
  }
}
