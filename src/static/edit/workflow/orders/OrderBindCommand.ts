import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { codeOf, errorOf, type Reply } from '@edit/server/http/Reply';
import { ProjectSaveCommand } from '../saving/ProjectSaveCommand';
import { correctLines } from './correctLines';
import { OrderCallCommand } from './OrderCallCommand';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';
import { subOrders } from './subOrders';

/** Makes the open plan a line of an order. What comes of it is shown in the order manager. */
export class OrderBindCommand extends OrderCallCommand {
  /** @param saveAs the order gets a copy of the plan */
  constructor(
    private readonly orderid: string,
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
    this.wish = {
      orderid: this.orderid,
      planid: this.planid,
      edit_time: plan.edit_time,
      saveAs: this.saveAs ? '1' : '0',
      num: this.count,
      ...this.lineFields(plan),
      ...(orders && { sub_orders: orders }),
    };
    this.call('addgoods', this.wish, { about: plan, lasts: true });
  }

  protected override isWhole(reply: Reply): boolean {
    return this.placedLines(reply).length > 0;
  }

  override async processResult(reply: Reply): Promise<void> {
    const { change, config, divided, logics, plan, presenter } = this;
    const lines = this.placedLines(reply);
    const [placed] = lines;
    if (!placed) return this.fail('绑定订单失败！');
    if (await this.isStale(lines)) return this.sendAnew();
    if (change?.isRepeat) await correctLines(lines, this.known, this.changes);
    logics.orderManager.displayView(false);
    CVPrompt.show(divided ? '多框方案已拆分下单成功！' : '订单绑定成功！');
    if (this.isLeft || !plan) return;
    if (divided) return this.openLine(placed);
    config.order.orderID = String(placed.orderid);
    config.order.recID = String(placed.rec_id);
    const isCopy = this.isCopy(placed);
    if (isCopy && change?.isRepeat && !this.isRedrawn) return this.openLine(placed); // others may have drawn on in it
    this.goOnWith(plan, placed);
    presenter.execute(new OrderLoadDataCommand(config.order.orderID));
    // The drawing as it is now takes the place of the order's copy.
    if (!isCopy || !this.isRedrawn) return;
    logics.project.invalidateSave();
    presenter.execute(new ProjectSaveCommand(plan, { tip: false }));
  }

  override commandEnd(): void {
    if (this.failed) this.fail('绑定订单失败');
    super.commandEnd();
  }

  /** Without a true answer the plan may be in the order all the same. */
  private fail(text: string): void {
    if (this.lost) this.logics.orderManager.switchState('unsure', `${text}方案可能已经加入订单，请先查看订单。`);
    else this.logics.orderManager.switchState('failure', text);
  }

  override processFault(): void {
    this.fail('301：绑定订单失败，不能连接服务器！');
  }

  override processEmpty(): void {
    this.fail('302：绑定订单失败，请检查接口地址！');
  }

  override processParse(): void {
    this.fail('303：解析数据出错！');
  }

  override processError(reply: Reply): void {
    this.fail(`${codeOf(reply)}：${errorOf(reply)}`);
  }

  override processDefault(reply: Reply = {}): void {
    this.processError(reply);
  }

  override processHome(): void {
    this.logics.orderManager.switchState('failure', '权限验证错误，请重新登录');
    HttpUtils.returnToHome();
  }
}
