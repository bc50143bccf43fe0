import { RunMode } from '@edit/framework/session/RunMode';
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

/** Message when no answer came. */
const UNSURE = '订单可能已经生成，请先查看订单列表，没有时再次点击。';

/** How an order was made, for the server that keeps it. */
const MADE = { store: 1, platform: 2 };

/** Places a new order for the open plan, from the order panel. */
export class OrderAddCommand extends OrderPlaceCommand {
  protected override readonly panel = this.logics.order;
  protected override readonly texts = { done: '下单成功', failed: '下单失败', unsure: UNSURE };
  protected override readonly keepsDrawing = false;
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
    const wish = {
      ...this.origin,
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
    this.call('addo', wish, { timeoutSec: isStore ? 90 : 30 });
  }

  override commandEnd(): void {
    if (this.sent && this.executing) this.logics.design.displayLoading(false);
    super.commandEnd();
  }
}
