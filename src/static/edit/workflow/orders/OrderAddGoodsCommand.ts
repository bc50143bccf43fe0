import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type { Reply } from '@edit/server/http/Reply';
import { LibraryFlow } from '../library/LibraryFlow';
import { OrderCallCommand, type PlacedLine } from './OrderCallCommand';
import { subOrders } from './subOrders';

/** Adds the open plan, which was just saved, to the open order. */
export class OrderAddGoodsCommand extends OrderCallCommand {
  /** Each frame and corner post becomes a line of its own. */
  private divided = false;
  /** Whether the server has added it. */
  added = false;

  constructor(
    private readonly split = false,
    private readonly saveAs = false,
  ) {
    super();
  }

  override processExecute(): void {
    const plan = this.plan;
    const orders = this.split && plan ? subOrders(plan) : null;
    this.divided = orders !== null;
    this.call('addgoods', {
      planid: plan?.id,
      orderid: this.config.order.orderID,
      saveAs: this.saveAs ? '1' : '0',
      num: plan?.count,
      ...this.lineFields(plan),
      ...(orders && { sub_orders: orders }),
    });
  }

  override processResult({ datas }: Reply): void {
    this.added = true;
    this.commandEnd();
    const { orderMain } = this.logics;
    const goesOn = this.views.orderResult?.newPlan ?? false;
    const done = goesOn ? '子订单添加成功！' : '子订单新增成功！';
    if (this.divided) {
      const [first] = Array.isArray(datas) ? (datas as PlacedLine[]) : [];
      if (!first) return;
      orderMain.displayResult(false);
      CVPrompt.show(done);
      this.openLine(first);
    } else {
      if (datas) {
        const line = this.createLine(datas as object);
        orderMain.selectRec(line);
      }
      orderMain.displayResult(false);
      CVPrompt.show(done);
    }
    if (datas && goesOn) this.logics.modeling.displayView(true, LibraryFlow.ORDER, true);
  }

  /** Whoever saved the plan tells the user: the plan itself is safe. */
  override processFault(): void {}
}
