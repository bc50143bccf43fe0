import type { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { HolderOrderData } from '@edit/document/plan/HolderOrderData';
import type { Placing, ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { runLoads } from '@edit/server/runLoads';
import { LocalPlanUtil } from '../kept/LocalPlanUtil';
import { ProjectOpenCommand } from '../opening/ProjectOpenCommand';
import { unsavedPeople } from '../people';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { LinesFindCommand } from './LinesFindCommand';
import { OrderAddGoodsCommand } from './OrderAddGoodsCommand';
import { OrderUpdateCommand } from './OrderUpdateCommand';
import { OrderUpdateGoodsCommand } from './OrderUpdateGoodsCommand';
import { noteTyped, renewOrder } from './renewOrder';

const { FAILED, UN_CHECKED } = ValidateStateConsts;

/** What is wanted of an order that a plan is going to join. */
export const placingFor = ({ data }: HolderOrderData, split: boolean): Placing => ({
  split,
  others: data?.goodsList.map(({ rec_id }) => rec_id) ?? [],
});

/** Brings the open order in line with a plan that was just stored: with a new line for it, or in the line that it has. */
export class OrderFollowPlanCommand extends DWCommand {
  /** Whether the order has all of it. Else the plan is unsaved again, and the user knows why. */
  success = false;

  /**
   * @param isNew the plan was stored for the first time
   * @param split each frame of a new one becomes a line of its own
   */
  constructor(
    private readonly project: ProjectData,
    private readonly isNew: boolean,
    private readonly split: boolean,
  ) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { isNew, project, split } = this;
    if (isNew) this.success = await this.addLine(split);
    else if (project.placing) this.success = await this.addLine(project.placing.split);
    else this.success = await this.updateLine();
    if (this.success) this.tellUnpriced();
  }

  /** An order would look cheaper than it is going to be: what can't be made has no price, what wasn't checked its old one. */
  private tellUnpriced(): void {
    const { passValidate, priceOutdated } = this.project;
    const { id, order_sn } = this.config.order.data ?? {};
    if (!id) return;
    const tell = (text: string): unknown => CVAlert.show('提示', text, null, READ);
    if (passValidate === FAILED)
      tell(`方案验算未通过，没有报价。订单 ${order_sn} 的金额不包含它，请修改并重新验证后再下单！`);
    if (passValidate === UN_CHECKED && priceOutdated)
      tell(`方案还没有验证，订单 ${order_sn} 中仍是修改前的报价，请验证并保存后再下单！`);
  }

  private async addLine(split: boolean): Promise<boolean> {
    const { logics, project } = this;
    const isPlaced = await this.place(split);
    const found = isPlaced ? null : await this.find();
    logics.orderMain.displayResult(false);
    if (found) return this.tellUnplaced(found, isPlaced === null);
    project.placing = null;
    if (!this.isUpToDate) return this.updateLine();
    // Others may have added lines, too. The plans of windows that were split bring the order themselves.
    if (!split) await renewOrder(project);
    return true;
  }

  /** @returns whether the order has the plan by now; null when nobody can say */
  private async place(split: boolean): Promise<boolean | null> {
    const { config, project } = this;
    const wasTried = project.placing !== null;
    const wish = (project.placing ??= placingFor(config.order, split));
    LocalPlanUtil.update(project);
    const isFound = wasTried && (await this.findLines(wish)); // an answer may have been lost
    if (isFound !== false) return isFound;
    const line = new OrderAddGoodsCommand(split);
    await runLoads([line]);
    return line.added || (line.lost && ((await this.findLines(wish)) || null));
  }

  /** @returns whether the plan is one of its own from now on, since the order takes none any more */
  private tellUnplaced({ closed, gone }: LinesFindCommand, isUnsure: boolean): boolean {
    const { logics } = this;
    const { order } = this.config;
    const name = `方案已保存，但订单 ${order.data?.order_sn}`;
    if (gone) return this.leaveOrder(`${name} 已被删除或取消！`);
    if (closed) return this.leaveOrder(`${name} 已下单，不能再加入！`);
    logics.project.invalidateFacts(); // also a plan that nobody has changed can be saved again
    // It is none of the lines that there are.
    if (order.recID) logics.orderMain.selectRec(null);
    const unsure = '方案已保存，但不能确定是否已加入订单，请先查看订单！';
    CVAlert.show('提示', isUnsure ? unsure : '方案已保存，但没有加入订单，请重新保存！');
    return false;
  }

  /**
   * Asks the order whether it has the plan, which then is its current line. Windows that were split have plans of their
   * own by now, and the first of them is opened.
   * @returns null when there is no answer
   */
  private async findLines({ others, split }: Placing): Promise<boolean | null> {
    const { config, presenter, project } = this;
    const { order } = config;
    if ((await renewOrder(project)) === null) return null;
    const done = '子订单新增成功！';
    if (order.rec.plan_id === project.id) {
      CVPrompt.show(done);
      return true;
    }
    if (!split) return false;
    // They are named after the plan, and come all together or not at all.
    const isWindow = ({ goods_name, rec_id }: OrderGoodsData): boolean =>
      !others.includes(rec_id) && goods_name.startsWith(project.label);
    const [first, second] = order.data?.goodsList.filter(isWindow) ?? [];
    if (!first || !second) return false;
    CVPrompt.show(done);
    presenter.execute(new ProjectCloseCommand(false));
    presenter.execute(new ProjectOpenCommand(first.plan_id));
    return true;
  }

  /** Whether the order has all that was typed of it and of its current line. */
  private get isUpToDate(): boolean {
    const { customer, dealer } = unsavedPeople();
    return Object.keys({ ...customer, ...dealer, ...this.config.order.rec.unsaved }).length === 0;
  }

  /** @param tries how often others may change the order at the very moment */
  private async updateLine(tries = 5): Promise<boolean> {
    const isKnown = await renewOrder(this.project);
    const { recID } = this.config.order;
    const updates = [new OrderUpdateCommand(), ...(recID ? [new OrderUpdateGoodsCommand()] : [])];
    if (isKnown) {
      noteTyped(this.project, false);
      await runLoads(updates, { limit: 1 });
    }
    if (tries > 1 && updates.some(({ overtaken }) => overtaken)) return this.updateLine(tries - 1);
    const { config, logics, views } = this;
    if (isKnown && updates.every(({ success }) => success)) {
      noteTyped(this.project, true);
      views.orderMain?.setData(this.config.order.data);
      return true;
    }
    if (isKnown !== null && (await this.find(recID)).gone)
      return this.leaveOrder(`方案已保存，但它在订单 ${config.order.data?.order_sn} 中已被删除，或订单已取消！`);
    logics.project.invalidateFacts();
    CVAlert.show('提示', '方案已保存，但订单没有更新，请重新保存！');
    return false;
  }

  /** The plan is one of its own from now on. */
  private leaveOrder(reason: string): true {
    CVAlert.show('提示', reason);
    this.project.placing = null;
    noteTyped(this.project, true);
    this.logics.project.resetOrder(false);
    return true;
  }

  /** Somebody may have taken the line out of the order, deleted the whole, or passed it on. */
  private async find(rec_id = ''): Promise<LinesFindCommand> {
    const find = new LinesFindCommand([{ orderid: this.config.order.orderID, rec_id }]);
    await runLoads([find]);
    return find;
  }
}
