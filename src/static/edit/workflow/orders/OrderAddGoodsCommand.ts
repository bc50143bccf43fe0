import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import type { Reply } from '@edit/server/http/Reply';
import { LibraryFlow } from '../library/LibraryFlow';
import { OrderCallCommand, type PlacedLine } from './OrderCallCommand';
import { subOrders } from './subOrders';

/** Adds the open plan, which was just saved, to the open order. */
export class OrderAddGoodsCommand extends OrderCallCommand {
  /** Whether the server has added it. */
  added = false;

  /** @param press its id, the same for each try */
  constructor(
    private readonly split = false,
    private readonly saveAs = false,
    private readonly press: string,
  ) {
    super();
  }

  override processExecute(): void {
    const plan = this.plan;
    const orders = this.split && plan ? subOrders(plan) : null;
    this.call('addgoods', {
      request_id: this.press,
      planid: plan?.id,
      edit_time: plan?.edit_time,
      orderid: this.config.order.orderID,
      saveAs: this.saveAs ? '1' : '0',
      num: plan?.count,
      ...this.lineFields(plan),
      ...(orders && { sub_orders: orders }),
    });
  }

  /** After a split the reply must name the new lines, since the plan of the first is opened next. */
  protected override isWhole(reply: Reply): boolean {
    return !this.divided || this.placedLines(reply).length > 0;
  }

  override async processResult(reply: Reply): Promise<void> {
    const lines = this.placedLines(reply);
    const [placed] = lines;
    this.added = !this.divided || Boolean(placed);
    if (placed && !this.divided && this.plan?.id === this.vars.planid) this.goOnWith(this.plan!, placed);
    this.commandEnd();
    const { orderMain } = this.logics;
    const goesOn = this.views.orderResult?.newPlan ?? false;
    const done = goesOn ? '子订单添加成功！' : '子订单新增成功！';
    if (this.divided && !placed) return;
    if (placed && !this.divided) orderMain.selectRec(this.lineOf(placed));
    orderMain.displayResult(false);
    CVPrompt.show(done);
    if (placed && this.divided) await this.openLine(placed);
    if (placed && goesOn) this.logics.modeling.displayView(true, LibraryFlow.ORDER, true);
  }

  private lineOf(placed: PlacedLine): OrderGoodsData {
    const { goods_remark, num, order_type } = this.vars;
    const typed = { goods_num: Number(num), remark: String(goods_remark), order_type: String(order_type) };
    return assign(new OrderGoodsData(placed), typed);
  }

  // The command that saved the plan tells the user: the order may have the line all the same.

  override processFault(): void {}
  override processEmpty(): void {}
  override processParse(): void {}
}
