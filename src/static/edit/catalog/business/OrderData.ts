import { BaseData } from '@edit/framework/records/BaseData';
import { record, text } from '@edit/framework/records/record';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { RunMode } from '@edit/framework/session/RunMode';
import type { CustomerData } from './CustomerData';
import type { DealerData } from './DealerData';
import { OrderCommonData } from './OrderCommonData';
import { OrderGoodsData } from './OrderGoodsData';
import { OrderReciverData } from './OrderReciverData';

/** States up to which an order of the platform, and in which one of the ERP servers, can still be changed. */
const PLATFORM_OPEN = 3;
const CANCELLED = 0;
const ERP_OPEN = 10;
/** The platform's state in which only the customer may change an order. */
const PLATFORM_CUSTOMER = 6;

/** The customer and the dealer of an order. */
export interface OrderPeople {
  readonly customer: Partial<CustomerData>;
  readonly dealer: Partial<DealerData>;
}

/** A customer's order, as the platform and the ERP servers send it. */
export class OrderData extends record(BaseData, {
  id: text('order_id'),
  project_name: text('project_name'),
  order_sn: text('order_sn'),
  add_time: text('add_time'),
  edit_time: text('edit_time'),
  // The clerk who looks after it.
  add_userid: text('add_userid'),
  add_username: text('add_username'),
  delivery_time: text('delivery_time'),
  /** The distribution channel. */
  channelID: text('distribution_id'),
  channelName: text('distribution_name'),
  /** The company that produces it. */
  companyID: text('production_userid'),
  companyName: text('production_username'),
  // The dealer.
  service_id: text('service_id'),
  service_store: text('service_store'),
  service_name: text('service_name'),
  service_phone: text('service_phone'),
  dealerProvinceID: text('reciver_province_id_s'),
  dealerCityID: text('reciver_city_id_s'),
  dealerAreaID: text('reciver_area_id_s'),
  // The carrier.
  freight_id: text('freight_id'),
  freight_name: text('freight_name'),
  freight_phone: text('freight_phone'),
  logistics: text('logistics'),
  goods_spec: text('goods_spec'),
  color_name: text('color_name'),
  goods_num: text('goods_num'),
  goods_amount: text('goods_amount'),
  discount: text('store_discount', '1'),
  order_amount: text('order_amount'),
  customer: text('buyer_name'),
  customer_phone: text('buyer_phone'),
  detail_url: text('detail_url'),
}) {
  declare goodsList: OrderGoodsData[];
  declare common: OrderCommonData | null;
  /** Where the dealer has it delivered to. */
  declare dealerReciver: OrderReciverData | null;
  /** The people as the server has them: what was typed since isn't saved. */
  declare people: OrderPeople | null;
  /** The remark of an order without a common part. */
  declare private ownRemark: string;

  constructor(raw?: object | string | null) {
    super(raw, 'order');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.goodsList ??= [];
    this.common ??= null;
    this.dealerReciver ??= null;
    this.people ??= null;
    this.ownRemark ??= '';
  }

  /** Keeps the lines and people that the new record lacks. */
  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const { extend_order_goods: goods, extend_order_common: common, reciver_info_s: dealer } = parseMap(raw) ?? {};
    if (goods) this.goodsList = [goods].flat().map((line) => new OrderGoodsData(line as JsonMap));
    if (common) this.common = new OrderCommonData(common);
    if (dealer) this.dealerReciver = new OrderReciverData(dealer, 'reciver_info_s');
  }

  /** One of OrderState; a new order's when there is none. */
  get state(): string {
    const fresh = DWConfig.instance.runMode === RunMode.ERP ? '10' : '1';
    return (this.getProperty('order_state') as string) || fresh;
  }

  /** What the goods cost, as text: lines that have come, gone or changed since the order was loaded count as they are now. */
  get sell_price(): string {
    const stored = this.getProperty('sell_price') as string;
    if (!stored || !Number.isFinite(Number(stored))) return stored;
    const before = [parseMap(this.raw)?.extend_order_goods ?? []].flat() as JsonMap[];
    const sum = (prices: readonly unknown[]): number =>
      prices.reduce<number>((total, price) => total + (Number(price) || 0), 0);
    const change = sum(this.goodsList.map((line) => line.sell_price)) - sum(before.map((line) => line.sell_price));
    return (Number(stored) + change).toFixed(2);
  }

  get customer_address(): string {
    return this.common?.customerReciver?.address ?? '';
  }

  get remark(): string {
    return this.common ? this.common.order_message : this.ownRemark;
  }

  set remark(value: string) {
    if (this.common) this.common.order_message = value;
    else this.ownRemark = value;
  }

  get unvalidateGoods(): OrderGoodsData[] {
    return [...this.goodsList];
  }

  /** Whether its state still lets it be changed: in one state of the platform only the customer may. */
  get open(): boolean {
    const { runMode, order } = DWConfig.instance;
    const state = Number(this.state);
    if (runMode === RunMode.ERP) return state === ERP_OPEN;
    return (state > CANCELLED && state <= PLATFORM_OPEN) || (state === PLATFORM_CUSTOMER && order.rec.customer_editor);
  }

  /** Whether the goods may be validated and changed together. */
  get batchable(): boolean {
    return this.goodsList.length > 0 && (Boolean(DWConfig.instance.permission) || this.open);
  }
}
