import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { errorOf, type Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import { tellStoredAnew } from '../saving/tellStoredAnew';
import { OrderCallCommand, type PlacedLine } from './OrderCallCommand';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';

/**
 * Base of the commands that put the open plan into an order, from a panel that shows what comes of it. Without an
 * answer the panel stays open, and can run the same command again: the server carries it out only once.
 */
export abstract class OrderPlaceCommand extends OrderCallCommand {
  protected abstract readonly panel: {
    displayView(visible: boolean): void;
    switchState(state: string, message: string): void;
  };
  /** What the user reads there; `unsure` follows the failure when the plan may be in the order all the same. */
  protected abstract readonly texts: Readonly<Record<'done' | 'failed' | 'unsure', string>>;
  /** Whether the user goes on with their own drawing when the order has a copy of the plan. Else that is opened. */
  protected abstract readonly keepsDrawing: boolean;
  private readonly press = UUIDUtil.createUID();

  /** What the server needs to know of the plan, and of the press. */
  protected get origin(): Fields {
    const { edit_time, id: planid } = this.plan!;
    return { planid, edit_time, request_id: this.press };
  }

  protected override isWhole(reply: Reply): boolean {
    return this.placedLines(reply).length > 0;
  }

  override async processResult(reply: Reply): Promise<void> {
    const lines = this.placedLines(reply);
    const [placed] = lines;
    if (!placed) return this.fail(`${this.texts.failed}！`);
    this.panel.displayView(false);
    CVPrompt.show(this.divided ? '多框方案已拆分下单成功！' : `${this.texts.done}！`);
    if (this.plan && !this.isLeft) await this.goOnIn(this.plan, placed);
  }

  private async goOnIn(plan: ProjectData, placed: PlacedLine): Promise<void> {
    const { order } = this.config;
    if (this.divided) return void (await this.openLine(placed));
    order.orderID = String(placed.orderid);
    order.recID = String(placed.rec_id);
    // When the copy can't be loaded, the drawing stays on the screen and goes on as the copy.
    if (this.isCopy(placed) && !this.keepsDrawing && (await this.openLine(placed))) return;
    this.goOnWith(plan, placed);
    plan.takeCount(Number(this.vars.num));
    await this.loadOrder(placed);
  }

  /** Loads the new order. If that fails, the user reads that it was placed all the same, and doesn't place it again. */
  private async loadOrder({ goods_sn = '', orderid }: PlacedLine): Promise<void> {
    const load = new OrderLoadDataCommand(String(orderid));
    await runLoads([load], { unasked: true });
    if (load.success) return;
    const name = String(goods_sn).replace(/-\d+$/, '');
    CVAlert.show('提示', `${this.texts.done}！订单 ${name} 已在服务器上，只是暂时没有加载成功。`, null, READ);
  }

  override commandEnd(): void {
    if (this.failed) this.fail(this.texts.failed);
    super.commandEnd();
  }

  protected fail(text: string): void {
    if (this.lost) this.panel.switchState('unsure', text + this.texts.unsure);
    else this.panel.switchState('failure', text);
  }

  override processFault(): void {
    this.fail(`301：${this.texts.failed}，不能连接服务器！`);
  }

  override processEmpty(): void {
    this.fail(`302：${this.texts.failed}，请检查接口地址！`);
  }

  override processParse(): void {
    this.fail('303：解析数据出错！');
  }

  override processError(reply: Reply): void {
    this.fail(this.reasonOf(reply));
    if (this.overtaken && this.plan) void tellStoredAnew(this.plan, () => this.panel.displayView(false));
  }

  protected reasonOf(reply: Reply): string {
    return `${this.texts.failed}，${errorOf(reply)}`;
  }

  override processDefault(reply: Reply = {}): void {
    this.fail(this.reasonOf(reply));
  }

  override processHome(): void {
    this.panel.switchState('failure', '权限验证错误，请重新登录');
    HttpUtils.returnToHome();
  }
}
