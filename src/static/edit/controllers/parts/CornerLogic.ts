import type { SchemeBomCornerData } from '@edit/catalog/resources/SchemeBomCornerData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Corner posts. */
export class CornerLogic extends DWLogic {
  /** Asks where the corner post is to be joined. */
  addCorner(scheme: SchemeBomCornerData): void {
    this.notBuilt('addCorner');
  }

  /** @param corner by default the selected one */
  delCorner(corner: PartCornerData | null = null): void {
    this.notBuilt('delCorner');
  }

  changeCornerScheme(corner: PartCornerData, scheme: SchemeBomCornerData): void {
    this.notBuilt('changeCornerScheme');
  }

  /** @param height in mm */
  changeCornerHeight(corner: PartCornerData, height: number): void {
    this.notBuilt('changeCornerHeight');
  }

  /** @param angle in degrees */
  changeCornerAngle(corner: PartCornerData, angle: number): void {
    this.notBuilt('changeCornerAngle');
  }

  /** @param type how the post counts in the area of the design */
  changeCornerAcreageType(corner: PartCornerData, type: string): void {
    this.notBuilt('changeCornerAcreageType');
  }
}
