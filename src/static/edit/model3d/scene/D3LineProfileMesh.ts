import type { D3ExportGeometry } from '../export/D3ExportGeometry';
import { type Cuts, SweepUtil } from '../geometry/SweepUtil';
import { D3ProfileMesh } from './D3ProfileMesh';

/** A straight bar; its height is its length from end to end. */
export class D3LineProfileMesh extends D3ProfileMesh {
  constructor(length: number, planes: Cuts) {
    super(planes);
    this.height = length;
  }

  protected override sweep(outlines: readonly (readonly number[])[]): D3ExportGeometry {
    return SweepUtil.line(outlines, this.sectionMatrix, this.height, this.planes);
  }
}
