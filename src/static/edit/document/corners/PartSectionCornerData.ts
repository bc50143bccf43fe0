import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { BomData } from '@edit/catalog/products/BomData';
import { BomUtil } from '@edit/catalog/products/BomUtil';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { num, record, text } from '@edit/framework/records/record';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { PartSectionData } from '../parts/PartSectionData';
import { SectionUtil } from '../parts/SectionUtil';
import { CornerUtil } from './CornerUtil';

/** The bar of a corner post. */
export class PartSectionCornerData extends record(PartSectionData, {
  position: text('position'),
  /** Where the edge lies across the profile: 0 at its start line, 1 at its end line. */
  baseline: num('baseline', 0.5),
  /** The profile line that lies on the edge. */
  baselabel: text('baselabel', BaseLabel.XZJ),
}) {
  static override readonly interfaces: readonly string[] = ['IBaseline'];

  get baselineView(): number {
    return SectionUtil.baselineView(this.baseline);
  }

  override get thickness(): number {
    return this.corner ? Math.max(2, this.corner.thickness) : DesignConsts.THICKNESS_SECTION_CORNER;
  }

  get schemeCorner(): SchemeBomCornerData | null {
    return this.scheme as SchemeBomCornerData | null;
  }

  override get brand(): BrandData | null {
    return this.lookUp('brand', () => BrandUtil.retrieveData(this.brandID) ?? this.product?.brand);
  }

  override set brand(value: BrandData | null) {
    super.brand = value;
  }

  override get bom(): BomData | null {
    return this.lookUp('bom', () => BomUtil.retrieveData(this.bomID) ?? this.scheme?.bom);
  }

  override set bom(value: BomData | null) {
    super.bom = value;
  }

  /** Its own, else that of what the post is joined to. */
  override get product(): ProductData | null {
    return (
      this.lookUp('product', () => ProductUtil.retrieveData(this.productID)) ??
      (this.corner && CornerUtil.retrieveProductByCorner(this.corner))
    );
  }

  override set product(value: ProductData | null) {
    super.product = value;
  }

  /** The series has one edge material for each corner post. */
  override get sapwoodID(): string {
    return this.schemeCorner?.cornerID ?? '';
  }

  override set sapwoodID(_value: string) {}

  override get sapwood(): SapwoodData | null {
    return this.bom?.cornerSapwoods?.get(this.sapwoodID) ?? null;
  }

  override set sapwood(_value: SapwoodData | null) {}
}
