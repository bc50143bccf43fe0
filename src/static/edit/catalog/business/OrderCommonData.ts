import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';
import { parseMap } from '@edit/framework/records/VO';
import { OrderReciverData } from './OrderReciverData';

/** What concerns an order as a whole: its message and its customer. */
export class OrderCommonData extends record(BaseData, {
  order_message: text('order_message'),
  customerName: text('reciver_name'),
  customerProvinceID: text('reciver_province_id'),
  customerCityID: text('reciver_city_id'),
  customerAreaID: text('reciver_area_id'),
}) {
  declare customerReciver: OrderReciverData | null;

  constructor(raw?: object | string | null, rootName = 'order_common') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.customerReciver ??= null;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const info = parseMap(raw)?.reciver_info;
    if (info) this.customerReciver = new OrderReciverData(info, 'reciver_info');
  }
}
