import type { D3ExportGeometry } from '../export/D3ExportGeometry';
import type { D3SectionData } from '../geometry/D3SectionData';
import { type Cuts, SweepUtil } from '../geometry/SweepUtil';
import { D3ProfileMesh } from './D3ProfileMesh';

/** Of each step: near enough to a circle for a large screen. Published models have half of them. */
const PIECES = 4;

/** An arched bar; its length is the rise, its height the chord. */
export class D3ArcZProfileMesh extends D3ProfileMesh {
  constructor(rise: number, chord: number, planes: Cuts) {
    super(planes);
    this.length = rise;
    this.height = chord;
  }

  protected override sweep(outlines: readonly (readonly number[])[]): D3ExportGeometry {
    return SweepUtil.arcZ(
      outlines,
      this.sectionMatrix,
      SweepUtil.archOf(this.length, this.height, PIECES),
      this.planes,
    );
  }

  protected override measure({ width }: D3SectionData): void {
    this.width = width;
  }
}
