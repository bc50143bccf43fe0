import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { errorOf, type Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from '../saving/ProjectSaveCommand';
import { tellStoredAnew } from '../saving/tellStoredAnew';
import { correctLines } from './correctLines';
import { OrderCallCommand, type PlacedLine } from './OrderCallCommand';
import { OrderLoadDataCommand } from './OrderLoadDataCommand';

/** Base of the commands that put the open plan into an order, from a panel that shows what comes of it. */
export abstract class OrderPlaceCommand extends OrderCallCommand {
  protected abstract readonly panel: {
    displayView(visible: boolean): void;
    switchState(state: string, message: string): void;
  };
  /** What the user reads there; `unsure` follows the failure when the plan may be in the order all the same. */
  protected abstract readonly texts: Readonly<Record<'done' | 'failed' | 'unsure', string>>;

  /** A page that is opened anew has the plan that this one was made from. */
  protected get origin(): Fields {
    const { copiedFrom } = this.plan ?? {};
    return copiedFrom ? { copied_from: copiedFrom } : {};
  }

  /** What has changed of the order itself since a lost press, if that was to place it, too. */
  protected get header(): Fields {
    return {};
  }

  /** Whether the user goes on with their own drawing when the order has a copy of the plan. Else that is opened. */
  protected get keepsDrawing(): boolean {
    return this.isRedrawn;
  }

  protected override isWhole(reply: Reply): boolean {
    return this.placedLines(reply).length > 0;
  }

  override async processResult(reply: Reply): Promise<void> {
    const lines = this.placedLines(reply);
    const [placed] = lines;
    if (!placed) return this.fail(`${this.texts.failed}！`);
    if (await this.isStale(lines)) return this.sendAnew();
    if (this.change?.isRepeat) await this.correct(lines);
    this.panel.displayView(false);
    CVPrompt.show(this.divided ? '多框方案已拆分下单成功！' : `${this.texts.done}！`);
    if (this.plan && !this.isLeft) await this.goOnIn(this.plan, placed);
  }

  /** The lines are those of the first press: what was wanted since follows. */
  private async correct(lines: readonly PlacedLine[]): Promise<void> {
    const { changes, divided, header, isRedrawn, known, texts } = this;
    const isCorrect = await correctLines(lines, known, changes, header);
    if (isCorrect && !(divided && isRedrawn)) return; // nobody draws windows anew that are plans of their own by now
    CVAlert.show('提示', `${texts.done}，但后来修改的内容没有保存，请在订单中修改！`);
  }

  private async goOnIn(plan: ProjectData, placed: PlacedLine): Promise<void> {
    const { divided, isRedrawn, logics, presenter } = this;
    const { order } = this.config;
    if (divided) return void (await this.openLine(placed));
    order.orderID = String(placed.orderid);
    order.recID = String(placed.rec_id);
    const isCopy = this.isCopy(placed);
    // A copy that doesn't come shows what is drawn here.
    if (isCopy && !this.keepsDrawing && (await this.openLine(placed))) return;
    this.goOnWith(plan, placed);
    plan.takeCount(Number(this.wish.num));
    await this.loadOrder(placed);
    if (!isCopy || !isRedrawn) return;
    // The drawing as it is now takes the place of the order's copy.
    logics.project.invalidateSave();
    presenter.execute(new ProjectSaveCommand(plan, { tip: false }));
  }

  /** Who reads only that there is no connection orders the same again. */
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

  protected override refuse(reply: Reply): void {
    this.fail(this.reasonOf(reply));
    if (this.overtaken && this.plan) void tellStoredAnew(this.plan, () => this.putAside());
  }

  protected reasonOf(reply: Reply): string {
    return `${this.texts.failed}，${errorOf(reply)}`;
  }

  /** Closes the panel for the newest plan. */
  protected putAside(): void {
    this.panel.displayView(false);
  }

  override processDefault(reply: Reply = {}): void {
    this.refuse(reply);
  }

  override processHome(): void {
    this.panel.switchState('failure', '权限验证错误，请重新登录');
    HttpUtils.returnToHome();
  }
}
