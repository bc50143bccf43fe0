import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { errorOf, type Reply } from '@edit/server/http/Reply';
import { colourFlag, OrderCallCommand, type PlacedLine } from './OrderCallCommand';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';
import { buyerFields, dealerFields, withoutEmpty } from './OrderUpdateCommand';
import { subOrders } from './subOrders';

/** What the order panel asks for. */
export interface OrderDetails {
  readonly num: number | string;
  readonly projectName: string;
  readonly orderTypeID: string;
  readonly pro_type: string;
  readonly remark: string;
  /** "2027-01-05"; only the store's own server takes it. */
  readonly userAddDate?: string;
}

/** How an order was made, for the server that keeps it. */
const MADE = { store: 1, platform: 2 };

/** Places a new order for the open plan. What comes of it is shown in the order panel. */
export class OrderAddCommand extends OrderCallCommand {
  private divided = false;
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
    this.divided = orders !== null;
    this.sent = true;
    const isStore = config.runMode === RunMode.ERP;
    const customer = config.customer.data!;
    this.call(
      'addo',
      {
        planid: plan.id,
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
        multi_color: colourFlag(plan),
        brand_placeID: (plan.mainFrame ?? plan.corners[0])?.brand?.channelID || '0',
        ...(orders && { sub_orders: orders }),
        shape: plan.frameShape,
        order_bytype: isStore ? MADE.store : MADE.platform,
        ...(!isStore && { intension_id: config.order.intentionID ?? 'null' }),
      },
      isStore ? 90 : 30,
    );
  }

  override commandEnd(): void {
    if (this.sent && this.executing) this.logics.design.displayLoading(false);
    if (this.failed) this.fail('下单失败');
    super.commandEnd();
  }

  override processResult({ datas }: Reply): void {
    const placed = this.divided ? (Array.isArray(datas) ? (datas[0] as PlacedLine) : undefined) : parseMap(datas);
    if (!placed) {
      this.fail('下单失败');
      return this.commandEnd();
    }
    const { config, logics, presenter } = this;
    logics.order.displayView(false);
    CVPrompt.show(this.divided ? '多框方案已拆分下单成功！' : '下单成功！');
    if (this.isLeft) return this.commandEnd();
    if (!this.divided) {
      config.order.orderID = String(placed.orderid);
      config.order.recID = String(placed.rec_id);
    }
    if (this.divided || this.saveAs) this.openLine(placed);
    else presenter.execute(new OrderLoadDataCommand(config.order.orderID));
    this.commandEnd();
  }

  /** Without a true answer the order may have arrived all the same. */
  private fail(text: string): void {
    if (this.lost) this.logics.order.switchState('unsure', `${text}订单可能已经生成，请先在订单管理中查看。`);
    else this.logics.order.switchState('failure', text);
  }

  override processFault(): void {
    this.fail('301：下单失败，不能连接服务器！');
  }

  override processEmpty(): void {
    this.fail('302：下单失败，请检查接口地址！');
  }

  override processParse(): void {
    this.fail('303：解析数据出错！');
  }

  override processError(reply: Reply): void {
    this.fail(`下单失败，${errorOf(reply)}`);
  }

  override processDefault(reply: Reply = {}): void {
    this.fail(`下单失败，${errorOf(reply)}`);
  }

  override processHome(): void {
    this.logics.order.switchState('failure', '权限验证错误，请重新登录');
    HttpUtils.returnToHome();
  }
}
