import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { SchemeFrameData } from '../schemes/SchemeFrameData';
import type { SchemeLeafData } from '../schemes/SchemeLeafData';
import type { SchemeStickData } from '../schemes/SchemeStickData';
import type { TemplateLeafData } from '../templates/TemplateLeafData';
import type { ProductData } from './ProductData';

/** The first scheme of the same plate. An empty plate is none: it would match designs that have nothing in common. */
const ofPlate = <T extends { plateID: string }>(schemes: readonly T[] | null, plateID: string | undefined): T | null =>
  (plateID && schemes?.find((scheme) => scheme.plateID === plateID)) || null;

/** Finds the loaded products. */
export class ProductUtil extends NoInstance {
  static retrieveData(id: string | number | null | undefined): ProductData | null {
    return DWConfig.instance.product.list.get(String(id)) ?? null;
  }

  // What a part takes instead of its scheme when it is switched to the product.

  static findReplacableFrame(product: ProductData, scheme: SchemeFrameData | null): SchemeFrameData | null {
    return ofPlate(product.frames, scheme?.plateID);
  }

  static findReplacableStick(product: ProductData, scheme: SchemeStickData | null): SchemeStickData | null {
    return ofPlate(product.sticks, scheme?.plateID);
  }

  static findReplacableLeaf(product: ProductData, scheme: SchemeLeafData | null): SchemeLeafData | null {
    const { plateID, shape, part } = scheme ?? {};
    if (!plateID || !part) return null;
    const typeOf = (root: unknown): string | undefined => (root as TemplateLeafData | null)?.type;
    const found = product.leafs.find(
      (leaf) => leaf.plateID === plateID && leaf.shape === shape && typeOf(leaf.part) === typeOf(part),
    );
    return found ?? null;
  }
}
