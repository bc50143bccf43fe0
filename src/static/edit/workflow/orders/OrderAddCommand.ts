import { RunMode } from '@edit/framework/session/RunMode';
import type { Fields } from '@edit/server/http/request';
import { colourFlag } from './OrderCallCommand';
import { OrderPlaceCommand } from './OrderPlaceCommand';
import { buyerFields, dealerFields, withoutEmpty } from './OrderUpdateCommand';
import { subOrders } from './subOrders';

/** What the order panel asks for. */
export interface OrderDetails {
  readonly num: number | string;
  readonly projectName: string;
  readonly orderTypeID: string;
  readonly pro_type: string;
  readonly remark: string;
  /** "2027-01-05"; without it the server takes the present day. */
  readonly userAddDate?: string;
}

/** What the user reads where no answer came. */
export const UNSURE = '订单可能已经生成，请先在订单管理中查看。';

/** How an order was made, for the server that keeps it. */
const MADE = { store: 1, platform: 2 };

/** Places a new order for the open plan, from the order panel. */
export class OrderAddCommand extends OrderPlaceCommand {
  protected override readonly panel = this.logics.order;
  protected override readonly texts = { done: '下单成功', failed: '下单失败', unsure: UNSURE };
  private sent = false;

  /**
   * @param save the plan was saved just before
   * @param split each frame and corner post becomes a line of its own
   * @param saveAs the order gets a copy of the plan
   */
  constructor(
    private readonly order: OrderDetails,
    private readonly save = false,
    private readonly split = true,
    private readonly saveAs = false,
  ) {
    super();
  }

  override processExecute(): void {
    const { config, logics, order, plan } = this;
    if (!plan || this.isLeft || (this.save && !plan.saveSuccess)) {
      logics.order.switchState('editing');
      return this.commandEnd();
    }
    logics.design.displayLoading(true, '下单中...');
    const orders = this.split ? subOrders(plan, true) : null;
    this.sent = true;
    const isStore = config.runMode === RunMode.ERP;
    const customer = config.customer.data!;
    this.wish = {
      planid: plan.id,
      ...this.origin,
      edit_time: plan.edit_time,
      saveAs: this.saveAs ? '1' : '0',
      num: order.num,
      order_type: order.orderTypeID,
      pro_type: order.pro_type,
      project_name: order.projectName,
      ...dealerFields(config.dealer.data!),
      ...buyerFields(customer),
      ...withoutEmpty({
        buyer_id: customer.customerID,
        user_add_time: order.userAddDate,
        order_remark: order.remark,
        goods_remark: config.order.rec.remark,
      }),
      install: plan.install,
      multi_color: colourFlag(plan),
      brand_placeID: (plan.mainFrame ?? plan.corners[0])?.brand?.channelID || '0',
      ...(orders && { sub_orders: orders }),
      shape: plan.frameShape,
      order_bytype: isStore ? MADE.store : MADE.platform,
      ...(!isStore && { intension_id: config.order.intentionID ?? 'null' }),
    };
    this.call('addo', this.wish, { about: plan, lasts: true, timeoutSec: isStore ? 90 : 30 });
  }

  /** The next order of the same plan may be another customer's. */
  protected override isRepeat(sent: Fields, wish: Fields): boolean {
    return sent.buyer_name === wish.buyer_name || sent.buyer_phone === wish.buyer_phone;
  }

  override commandEnd(): void {
    if (this.sent && this.executing) this.logics.design.displayLoading(false);
    super.commandEnd();
  }

  /** What was typed is offered again when that is ordered. */
  protected override putAside(): void {
    this.views.order?.keepTyped();
    super.putAside();
  }

  protected override get header(): Fields {
    const { edit_time, goods_remark, install, multi_color, num, sub_orders, ...header } = this.changes;
    return header;
  }
}
