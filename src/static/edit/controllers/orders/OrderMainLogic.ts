import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { Command } from '@edit/framework/commands/Command';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { assign } from '@edit/framework/records/assign';
import { runLoads } from '@edit/server/runLoads';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectOpenNewestCommand } from '@edit/workflow/kept/ProjectOpenNewestCommand';
import { OrderDeleteGoodsCommand } from '@edit/workflow/orders/OrderDeleteGoodsCommand';
import { renewOrder } from '@edit/workflow/orders/renewOrder';
import { ProjectCloseCommand } from '@edit/workflow/ProjectCloseCommand';
import { ProjectDeleteCommand } from '@edit/workflow/ProjectDeleteCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { tellStoredAnew } from '@edit/workflow/saving/tellStoredAnew';

/** The plans of an open order: each is a line of it. */
export class OrderMainLogic extends DWLogic {
  /** @param seconds until the result closes by itself; -1 for never */
  displayResult(visible: boolean, state = 'none', seconds = -1): void {
    const { orderResult } = this.views;
    if (visible) {
      orderResult?.setCurrentState(state);
      if (seconds !== -1) orderResult?.startTimer(seconds);
    } else orderResult?.stopTimer();
    this.logics.design.displayView(orderResult, visible);
  }

  /** Opens another plan in the place of the present one; its order is loaded, too. */
  openPlan(id: string): void {
    this.displayResult(false);
    this.execute(new ProjectCloseCommand(false));
    this.execute(new ProjectOpenNewestCommand(id));
  }

  /** Loads what others have changed of the order. What isn't saved of it stays. */
  async refreshOrder(): Promise<void> {
    const { logics, plan } = this;
    if (!plan) return;
    const isUnsaved = logics.project.work.isUnsaved || LocalPlanUtil.isWanted(plan); // a kept plan isn't in the order yet
    await renewOrder(plan);
    if (!isUnsaved) await tellStoredAnew(plan);
  }

  /** @param line of the open plan, may be a new one; none for a plan that isn't in the order yet */
  selectRec(line: OrderGoodsData | null): void {
    const { order } = this.config;
    const { data } = order;
    if (line && data?.goodsList.every(({ rec_id }) => rec_id !== line.rec_id))
      data.goodsList = [...data.goodsList, line];
    order.rec = line ?? new OrderGoodsData({ goods_num: 1, remark: '' });
    order.recID = order.rec.rec_id;
    // The other lines lose what was typed for them and not saved.
    for (const other of data?.goodsList ?? []) if (other !== order.rec) other.restore();
    this.views.orderMain?.setData(order.data);
  }

  /** Opens the plan of another line. */
  async openLine(line: OrderGoodsData): Promise<void> {
    await this.run(new ProjectCloseCommand(false));
    this.selectRec(line); // opening the plan compares it with its line
    await this.run(new ProjectOpenNewestCommand(line.plan_id, { loadOrder: false }));
  }

  /** Starts another plan for the same order. */
  newLine(): void {
    if (this.logics.project.refusesEdits()) return;
    // Without a product there is no new plan, and the open one keeps its line.
    if (this.config.product.data) this.selectRec(null);
    this.logics.project.addOrderHole();
  }

  /** Makes a copy of the open plan, as it is drawn now, and adds it to the order. */
  async copyLine(): Promise<void> {
    const { project } = this.logics;
    const { plan } = this;
    if (!plan || project.refusesEdits()) return;
    if (!project.work.isUnsaved && !LocalPlanUtil.isWanted(plan)) {
      if (await tellStoredAnew(plan)) return; // the line has another size now
      return this.copy(plan);
    }
    const saveFirst = async (): Promise<void> => {
      await this.run(new ProjectSaveCommand(plan, { tip: false }));
      if (plan.saveSuccess) await this.copy(plan);
    };
    CVAlert.show(
      '提示',
      '当前子订单有未保存的修改，复制前是否先保存到原子订单？',
      null,
      { label: '是', callback: () => void saveFirst() },
      { label: '否', callback: () => void this.copy(plan) }, // then only the copy has the changes
      { label: '取消', callback: null },
    );
  }

  /**
   * Adds a window to the order that was begun in the place of a line's own, with what was typed since. The old line
   * stays as it was stored.
   */
  async addWindow(): Promise<void> {
    const { plan } = this;
    if (!plan) return;
    const { order } = this.config;
    const { rec } = order;
    const typed = rec.unsaved;
    const belong = (line: OrderGoodsData | null, said: { goods_num: number; install?: string }): void => {
      this.selectRec(line);
      assign(order.rec, typed);
      plan.takeLine(said);
    };
    const before = { goods_num: plan.count, install: plan.install };
    belong(null, { goods_num: 1, install: '', ...typed });
    await this.copy(plan);
    if (!plan.saveSuccess) belong(rec, before);
  }

  private async copy(plan: ProjectData): Promise<void> {
    const { logics } = this;
    logics.design.displayLoading(true, '正在复制子订单,请稍后');
    const { id, label } = plan;
    const store = async (): Promise<void> => {
      plan.id = plan.label = ''; // it is stored as a new plan, which then joins the order
      await this.run(new ProjectSaveCommand(plan, { tip: false }));
      if (plan.id) return;
      assign(plan, { id, label });
      logics.toolBar.updateState(); // a reload opens it again
    };
    await LocalPlanUtil.storeCopy(plan, store).finally(() => logics.design.displayLoading(false));
  }

  /** @returns whether the line is gone */
  async deleteLine(line: OrderGoodsData): Promise<boolean> {
    if (this.logics.project.refusesEdits()) return false;
    const { order } = this.config;
    const index = order.data?.goodsList.findIndex(({ rec_id }) => rec_id === line.rec_id) ?? 0;
    const remove = new OrderDeleteGoodsCommand(line);
    await this.run(remove);
    if (!remove.success && this.plan) await renewOrder(this.plan); // others have changed it, or it is gone
    if (!order.data) return false;
    const { goodsList: lines } = order.data; // the order may have come anew, with other records of the same lines
    const others = lines.filter(({ rec_id }) => rec_id !== line.rec_id);
    if (!remove.success && others.length < lines.length) return false;
    order.data.goodsList = others;
    const next = order.data.goodsList[Math.max(index - 1, 0)];
    if (order.recID === line.rec_id && next) await this.openLine(next);
    return true;
  }

  /** Deletes a plan that stands beside the open one. @returns whether it is gone */
  async deletePlan(plan: ProjectData, others: readonly ProjectData[]): Promise<boolean> {
    const remove = new ProjectDeleteCommand(plan);
    await this.run(remove);
    if (!remove.success) return false;
    if (this.plan) this.plan.projectList = [...others];
    if (this.plan?.id !== plan.id) return true;
    const [next] = others;
    if (next)
      await this.run(new ProjectCloseCommand(false), new ProjectOpenNewestCommand(next.id, { loadOrder: false }));
    else this.logics.project.create();
    return true;
  }

  private run(...commands: Command[]): Promise<void> {
    return runLoads(commands, { limit: 1 });
  }
}
