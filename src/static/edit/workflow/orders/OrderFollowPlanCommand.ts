import type { Placing, ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { runLoads } from '@edit/server/runLoads';
import { LocalPlanUtil } from '../kept/LocalPlanUtil';
import { unsavedPeople } from '../people';
import { LinesFindCommand } from './LinesFindCommand';
import { OrderAddGoodsCommand } from './OrderAddGoodsCommand';
import { OrderUpdateCommand } from './OrderUpdateCommand';
import { OrderUpdateGoodsCommand } from './OrderUpdateGoodsCommand';
import { renewOrder } from './renewOrder';

/** How a plan is to join its order. */
export const placingFor = (split: boolean): Placing => ({ split, press: UUIDUtil.createUID() });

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
  }

  private async addLine(split: boolean): Promise<boolean> {
    const { logics, project } = this;
    const wasTried = project.placing !== null; // then the line may have the plan as it was
    project.placing ??= placingFor(split);
    LocalPlanUtil.update(project);
    const line = new OrderAddGoodsCommand(split, false, project.placing.press);
    await runLoads([line]);
    if (line.lost) await runLoads([line]);
    logics.orderMain.displayResult(false);
    if (!line.added) return this.tellUnplaced(await this.find(), line.lost);
    project.placing = null;
    if (wasTried || !this.isUpToDate) return this.updateLine();
    // Others may have added lines, too. After a split, the order is loaded with the plan that is opened.
    if (!split) await renewOrder(project);
    return true;
  }

  /** @returns whether the plan is one of its own from now on, since the order takes none any more */
  private tellUnplaced({ closed, gone }: LinesFindCommand, isUnsure: boolean): boolean {
    const { logics } = this;
    if (gone || closed) return this.leaveOrder();
    logics.project.invalidateSave(); // so that an unchanged plan can be saved again, too
    const { order } = this.config;
    const { remark } = order.rec;
    if (order.recID) logics.orderMain.selectRec(null); // the plan has no line yet, but may be a copy of one that has
    order.rec.remark = remark;
    const unsure = '方案已保存，但不能确定是否已加入订单，请重新保存！';
    CVAlert.show('提示', isUnsure ? unsure : '方案已保存，但没有加入订单，请重新保存！');
    return false;
  }

  /** Whether the order has all that was typed of it and of its current line. */
  private get isUpToDate(): boolean {
    const { customer, dealer } = unsavedPeople();
    return Object.keys({ ...customer, ...dealer, ...this.config.order.rec.unsaved }).length === 0;
  }

  /** @param tries how often to try when others change the order at the same time */
  private async updateLine(tries = 5): Promise<boolean> {
    const isKnown = await renewOrder(this.project);
    const { recID } = this.config.order;
    const updates = [new OrderUpdateCommand(), ...(recID ? [new OrderUpdateGoodsCommand()] : [])];
    if (isKnown) await runLoads(updates, { limit: 1 });
    if (tries > 1 && updates.some(({ overtaken }) => overtaken)) return this.updateLine(tries - 1);
    const { config, logics, views } = this;
    config.order.rec.isUnsure = updates.some(({ lost }) => lost);
    if (isKnown && updates.every(({ success }) => success)) {
      views.orderMain?.setData(this.config.order.data);
      return true;
    }
    if (isKnown !== null && (await this.find(recID)).gone) return this.leaveOrder();
    logics.project.invalidateSave();
    CVAlert.show('提示', '方案已保存，但订单没有更新，请重新保存！');
    return false;
  }

  /** Takes the plan out of an order that is closed or gone, and tells the user. */
  private leaveOrder(): true {
    CVAlert.show(
      '提示',
      `方案已保存，但不在订单 ${this.config.order.data?.order_sn} 中：该订单已下单，或已被取消、删除！`,
    );
    this.project.placing = null;
    this.logics.project.resetOrder(false);
    return true;
  }

  /** Asks what has become of the order or its line: somebody may have deleted it, or passed it on. */
  private async find(rec_id = ''): Promise<LinesFindCommand> {
    const find = new LinesFindCommand(this.config.order.orderID, rec_id);
    await runLoads([find]);
    return find;
  }
}
