import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { RunMode } from '@edit/framework/session/RunMode';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { errorOf, type Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { ProjectSaveCommand } from '../saving/ProjectSaveCommand';
import { correctLines } from './correctLines';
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

/** What the user reads where no answer came. */
export const UNSURE = '订单可能已经生成，请先在订单管理中查看。';

/** How an order was made, for the server that keeps it. */
const MADE = { store: 1, platform: 2 };

/** Places a new order for the open plan. What comes of it is shown in the order panel. */
export class OrderAddCommand extends OrderCallCommand {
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

  protected override isWhole(reply: Reply): boolean {
    return this.placedLines(reply).length > 0;
  }

  override commandEnd(): void {
    if (this.sent && this.executing) this.logics.design.displayLoading(false);
    if (this.failed) this.fail('下单失败');
    super.commandEnd();
  }

  override async processResult(reply: Reply): Promise<void> {
    const lines = this.placedLines(reply);
    const [placed] = lines;
    if (!placed) return this.fail('下单失败！');
    if (await this.isStale(lines)) return this.sendAnew();
    const { change, config, divided, logics, plan, presenter } = this;
    if (change?.isRepeat) await this.correct(lines);
    logics.order.displayView(false);
    CVPrompt.show(divided ? '多框方案已拆分下单成功！' : '下单成功！');
    if (this.isLeft || !plan) return;
    if (!divided) {
      config.order.orderID = String(placed.orderid);
      config.order.recID = String(placed.rec_id);
    }
    const isCopy = this.isCopy(placed);
    if (divided || (isCopy && !this.isRedrawn)) return this.openLine(placed);
    this.goOnWith(plan, placed);
    plan.takeCount(Number(this.order.num));
    presenter.execute(new OrderLoadDataCommand(config.order.orderID));
    // The drawing as it is now takes the place of the order's copy.
    if (!isCopy) return;
    logics.project.invalidateSave();
    presenter.execute(new ProjectSaveCommand(plan, { tip: false }));
  }

  /** The order is that of the first press: what was typed since follows. */
  private async correct(lines: readonly PlacedLine[]): Promise<void> {
    const { changes, divided, isRedrawn, known } = this;
    const { edit_time, goods_remark, multi_color, num, sub_orders, ...header } = changes;
    const isCorrect = await correctLines(lines, known, changes, header);
    if (isCorrect && !(divided && isRedrawn)) return; // nobody draws windows anew that are plans of their own by now
    CVAlert.show('提示', '订单已生成，但后来修改的内容没有保存，请在订单中修改！');
  }

  /** Without a true answer the order may have arrived all the same. */
  private fail(text: string): void {
    if (this.lost) this.logics.order.switchState('unsure', text + UNSURE);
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
