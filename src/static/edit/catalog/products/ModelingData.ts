import { ResourceCode } from '@edit/codes/ResourceCode';
import { map, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { ResourceData } from '../materials/ResourceData';
import type { BomData } from './BomData';
import { BomUtil } from './BomUtil';
import type { BrandData } from './BrandData';
import { BrandUtil } from './BrandUtil';
import type { ModelingTypeData } from './ModelingTypeData';
import { ModelingUtil } from './ModelingUtil';
import type { ProductData } from './ProductData';
import { ProductUtil } from './ProductUtil';

/** A model of the window library: a finished design that new plans start from. The id "0" stands for none. */
export class ModelingData extends record(ResourceData, {
  label: text('planname'),
  image: text('plan_img'),
  /** Address of the model's plan document. */
  source: text('jsondata'),
  // What it was drawn with.
  brandID: text('brand_id'),
  brandLabel: text('brand_name'),
  bomID: text('sys_id'),
  bomLabel: text('sys_name'),
  productID: text('pro_id'),
  productLabel: text('pro_name'),
  /** Number of partitions, 1 to 12; 99 stands for more. */
  split: num('leaf_split', 1),
  views: num('views', 0),
  sn: num('sn', 0),
  typeID: text('type_id'),
  /** Not empty when the model can be shown in 3D. */
  a3d: text('a3d'),
  glb: text('glb'),
  animation: text('animation'),
  a3dimages: map('a3dimages'),
  // Length, height and thickness of the wall opening.
  plan_l: text('plan_l'),
  plan_h: text('plan_h'),
  plan_w: text('plan_w'),
}) {
  /** The plan document, once it is loaded. */
  declare json: JsonMap | null;
  declare glbQRData: unknown;

  constructor(raw?: object | string | null) {
    super(raw, 'modeling');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.json ??= null;
    this.glbQRData ??= null;
  }

  override get code(): string {
    return ResourceCode.MODELING;
  }

  get brand(): BrandData | null {
    return BrandUtil.retrieveData(this.brandID);
  }

  get bom(): BomData | null {
    return BomUtil.retrieveData(this.bomID);
  }

  get product(): ProductData | null {
    return ProductUtil.retrieveData(this.productID);
  }

  get type(): ModelingTypeData | null {
    return ModelingUtil.retrieveModelingType(this.typeID);
  }
}
