import { BaseData } from '@edit/framework/records/BaseData';
import { num, record, text } from '@edit/framework/records/record';

/** The store that a plan or order is made for. Without a store id none is chosen. */
export class DealerData extends record(BaseData, {
  storeTypeID: text('storeType'),
  storeTypeName: text('storeTypeName'),
  storeName: text('store_name'),
  storeID: text('store_id'),
  storeNumber: text('number'),
  sellerName: text('seller_name'),
  sellerTel: text('store_phone'),
  provinceID: text('province_id'),
  cityID: text('city_id'),
  areaID: text('area_id'),
  address: text('store_address'),
  /** Names of province, city and district, with blanks between them. */
  areaInfo: text('area_info'),
  /** The same for display, joined by "-". */
  areaLabel: text('areaLabel'),
  showCCName: text('showccname'),
  discount: text('discount', '1'),
  rate: num('discount_factor', 1),
  magnification: text('store_discount', '1'),
  freight_id: text('freight_id'),
  freight_name: text('freight_name'),
  freight_phone: text('freight_phone'),
  logistics: text('logistics'),
  property1Name: text('property1Name'),
  property2Name: text('property2Name'),
  property3Name: text('property3Name'),
  property4Name: text('property4Name'),
  property1_yName: text('property1_yName'),
  property2_yName: text('property2_yName'),
  property3_yName: text('property3_yName'),
  property4_yName: text('property4_yName'),
}) {
  declare regionLabel: string;

  constructor(raw?: object | string | null) {
    super(raw, 'Dealer');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.regionLabel ??= '中国';
  }

  get label(): string {
    return this.storeName;
  }

  /** Selection lists take entries of label and value. */
  get value(): this {
    return this;
  }
}
