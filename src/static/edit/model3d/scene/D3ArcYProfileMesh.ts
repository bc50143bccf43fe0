/*
 * Sweeps a bar's cross-section along the bend of its frame: the inherited `create` calls `sweep`
 * with the outlines, which uses the bend and cuts from the constructor.
 */
import type { D3ExportGeometry } from '../export/D3ExportGeometry';
import { type Bend, type Cuts, SweepUtil } from '../geometry/SweepUtil';
import { D3ProfileMesh } from './D3ProfileMesh';

/** A bar of a frame that is bent in plan. */
export class D3ArcYProfileMesh extends D3ProfileMesh {
  constructor(
    length: number,
    planes: Cuts,
    readonly arcInfo: Bend,
  ) {
    super(planes);
    this.height = length;
  }

  protected override sweep(outlines: readonly (readonly number[])[]): D3ExportGeometry {
    return SweepUtil.arcY(outlines, this.sectionMatrix, this.arcInfo, this.planes);
  }
}
