import { CornerAcreageType } from '@edit/document/codes/CornerAcreageType';
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { CalculateUtil } from './CalculateUtil';

/** Answers what a corner post counts with and what it takes from its neighbours. */
export class CornerUtil extends NoInstance {
  /** @param faces a CornerAcreageType; -1 for the post's own */
  static calculateThickness(corner: PartCornerData, faces = -1): number {
    const { width, length } = corner;
    const counted = faces === -1 ? corner.acreageType : faces;
    if (counted === CornerAcreageType.AB) return width + length;
    if (counted === CornerAcreageType.A) return width;
    return counted === CornerAcreageType.B ? length : 0;
  }

  /** A post that runs on straight has only its face B. */
  static retrieveAcreageTypeDefault(corner: PartCornerData): number {
    return corner.angle === 180 ? CornerAcreageType.B : CornerAcreageType.AB;
  }

  /** The product of the next module on the way to the main frame. */
  static retrieveProductByCorner(corner: PartCornerData): ProductData | null {
    return CalculateUtil.getPartChainList(corner)[1]?.product ?? null;
  }
}
