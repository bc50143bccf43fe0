import type { PointLike } from '@edit/geometry/plane/Point';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import type { D3MatData } from '../D3MatData';
import { D3ArcYFillMesh } from './D3ArcYFillMesh';
import { layOver } from './layOver';

/** A pane of glass of a frame that is bent in plan. */
export class D3ArcYGlassMesh extends D3ArcYFillMesh {
  technicsMat: D3MatData | null = null;

  override create(strips: readonly (readonly PointLike[])[], start: Matrix4Like, step: Matrix4Like): void {
    super.create(strips, start, step);
    layOver(this, this.technicsMat);
  }
}
