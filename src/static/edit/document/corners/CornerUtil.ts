import type { ProductData } from '@edit/catalog/products/ProductData';
import { CornerAcreageType } from '@edit/codes/CornerAcreageType';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { CalculateUtil } from '../plan/CalculateUtil';
import { OpenPlan } from '../plan/OpenPlan';
import type { PartCornerData } from './PartCornerData';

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

  /** Its stored form. One that shows a single colour is opened with it on both faces, and stored like that already. */
  static write(corner: PartCornerData): JsonMap {
    const raw = corner.toJSONObject();
    const { colorType } = corner;
    const { aID, bID, ...others } = raw.colors as JsonMap;
    if (colorType === 'A') return { ...raw, colors: { aID, bID: aID, ...others } };
    return colorType === 'B' ? { ...raw, colors: { aID: bID, bID, ...others } } : raw;
  }

  /** Describes the post in what orders say of their modules. */
  static exportInfo(corner: PartCornerData, target: JsonMap): void {
    const plan = corner.home?.plan ?? OpenPlan.data;
    const { passValidate, length, height, multiColor, colors, brand, bom } = corner;
    Object.assign(target, {
      numCorners: 1,
      type: PartCode.CORNER,
      passValidate,
      width: plan?.holeThickness,
      length,
      height,
      multiColor,
      colorIDs: colors.ids,
      colorLabel: colors.lables,
      brandID: brand?.id,
      brandName: brand?.label,
      seriesID: bom?.id,
      seriesName: bom?.label,
    });
    const product = corner.product ?? plan?.mainFrame?.product;
    if (!product) return;
    target.productID = product.id;
    target.productName = product.label;
  }
}
