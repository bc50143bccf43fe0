import type { OrderData } from '@edit/catalog/business/OrderData';
import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { STANDARD_ORDER, type OrderType } from '@edit/catalog/business/OrderType';
import type { TemplateOrderOptionData } from '@edit/catalog/templates/TemplateOrderOptionData';
import { KXEventDispatcher } from '@edit/framework/events/KXEventDispatcher';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';

/** The order that the plan is bound to. */
export class HolderOrderData extends KXEventDispatcher {
  data: OrderData | null = null;
  /** The plan's line in the order. */
  rec = new OrderGoodsData({ goods_num: 1, remark: '' });
  recID = '';
  printable = false;
  orderTypes: OrderType[] = [];
  /** Order options of the loaded series, and of corner schemes. */
  foptions = new KeyedCollection<TemplateOrderOptionData>();
  coptions = new KeyedCollection<TemplateOrderOptionData>();
  /** Filter of the order list. */
  nowBrandID = '';
  /** The intention order that the session was started for. */
  intentionID: string | null = null;
  private boundID = '';

  get orderID(): string {
    return this.boundID;
  }

  set orderID(value: string) {
    this.boundID = value;
    this.printable = !this.placable;
  }

  /** That of the plan's line; a new one is no special order. */
  get orderType(): OrderType | null {
    const ofType = (wanted: string): OrderType | undefined => this.orderTypes.find(({ id }) => id === wanted);
    return ofType(this.rec.order_type) ?? ofType(STANDARD_ORDER) ?? null;
  }

  /** False once the plan belongs to an order. */
  get placable(): boolean {
    return !this.boundID?.trim();
  }
}
