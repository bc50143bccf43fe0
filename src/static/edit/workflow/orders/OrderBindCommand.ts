import { codeOf, errorOf, type Reply } from '@edit/server/http/Reply';
import { OrderPlaceCommand } from './OrderPlaceCommand';
import { subOrders } from './subOrders';

/** Makes the open plan a line of an order, from the order manager. */
export class OrderBindCommand extends OrderPlaceCommand {
  protected override readonly panel = this.logics.orderManager;
  protected override readonly texts = {
    done: '订单绑定成功',
    failed: '绑定订单失败',
    unsure: '方案可能已经加入订单，请先查看该订单，没有时再次点击。',
  };
  protected override readonly keepsDrawing = true;

  /** @param saveAs the order gets a copy of the plan */
  constructor(
    readonly orderid: string,
    private readonly planid: string,
    private readonly count: number,
    private readonly split: boolean,
    private readonly saveAs = false,
  ) {
    super();
  }

  override processExecute(): void {
    const { logics, plan } = this;
    if (!plan || this.isLeft) {
      logics.orderManager.displayView(false);
      return this.commandEnd();
    }
    const orders = this.split ? subOrders(plan) : null;
    this.call('addgoods', {
      ...this.origin,
      orderid: this.orderid,
      planid: this.planid,
      saveAs: this.saveAs ? '1' : '0',
      num: this.count,
      ...this.lineFields(plan),
      ...(orders && { sub_orders: orders }),
    });
  }

  protected override reasonOf(reply: Reply): string {
    return `${codeOf(reply)}：${errorOf(reply)}`;
  }
}
