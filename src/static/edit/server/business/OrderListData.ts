import type { OrderData } from '@edit/catalog/business/OrderData';
import { BaseData } from '@edit/framework/records/BaseData';

/** One page of the order list. */
export class OrderListData extends BaseData {
  declare current: number;
  /** Pages. */
  declare total: number;
  declare list: OrderData[];

  protected override __initProp(): void {
    super.__initProp();
    this.current ??= 0;
    this.total ??= 0;
    this.list ??= [];
  }
}
