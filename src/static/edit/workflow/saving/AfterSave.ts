import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectInfoUtil } from '@edit/document/plan/ProjectInfoUtil';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { inEditor } from '@edit/framework/registries/inEditor';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { RunMode } from '@edit/framework/session/RunMode';
import type { Reply } from '@edit/server/http/Reply';
import { runLoads } from '@edit/server/runLoads';
import { ProjectOpenCommand } from '../opening/ProjectOpenCommand';
import { copiesOf, takeCopies } from '../orders/copies';
import { OrderFollowPlanCommand } from '../orders/OrderFollowPlanCommand';
import { keepPeople } from '../people';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import type { SaveOptions } from './ProjectSaveCommand';

/** State of an order that is being made, by the server that keeps it. */
const NEW_ORDER = { store: 10, platform: 1 };

/** What follows once a server has a plan: its order hears of it, and so does the rest of the editor. */
export class AfterSave extends inEditor(Object) {
  /** Others have ordered the plan since it was opened here, and it went on as a line of that order. */
  private hasJoined = false;

  /**
   * @param isNew the server has made a new plan of it
   * @param edits those that it was written with: later ones stay unsaved
   */
  constructor(
    private readonly project: ProjectData,
    private readonly options: SaveOptions & { readonly split: boolean },
    private readonly isNew: boolean,
    private readonly edits: number,
  ) {
    super();
  }

  /** @param reply what the server has said */
  async run(reply: Reply): Promise<void> {
    const { config, isNew, logics, options, project } = this;
    ProjectInfoUtil.retrieveinfo(project);
    takeCopies(project, reply);
    if (!this.joinOrder(reply)) keepPeople();
    if (this.isAsStored) logics.project.work.settleDrawing();
    if (isNew && (options.openFolder || (options.saveAs && !options.isOrdered))) this.openNew();
    else if (await this.bringToOrder(reply)) this.succeed();
    if (this.hasJoined && project.saveSuccess && !config.order.placable)
      CVPrompt.show(`该方案已在订单 ${config.order.data?.order_sn} 中，订单已按保存的方案更新！`);
    config.project.printable = true;
  }

  /** Whether the plan is still open, and unchanged since it was written. */
  private get isAsStored(): boolean {
    return this.plan === this.project && this.logics.project.work.edits === this.edits;
  }

  private succeed(): void {
    const { logics, options, project } = this;
    const isFailed = project.passValidate === ValidateStateConsts.FAILED;
    if (options.tip) CVPrompt.show(`方案保存成功！${isFailed ? '验算未通过，没有报价。' : ''}${copiesOf(project)}`);
    if (this.isAsStored) logics.project.invalidateSave(false);
    logics.project.work.leaveDevice(project);
    project.saveSuccess = true;
  }

  // --- its order ---

  /** @returns whether the open order, if there is one, says the same as the plan */
  private async bringToOrder(reply: Reply): Promise<boolean> {
    const { order } = this.config;
    const typed = order.rec.unsaved;
    if (!order.placable && !(await this.tellOrder())) return false;
    // Somebody may have deleted the open order, and ordered the plan anew.
    if (this.hasJoined || !this.joinOrder(reply)) return true;
    assign(order.rec, typed);
    return this.tellOrder();
  }

  private async tellOrder(): Promise<boolean> {
    const follow = new OrderFollowPlanCommand(this.project, this.isNew, this.options.split);
    await runLoads([follow]);
    return follow.success;
  }

  /**
   * Somebody may have ordered the plan since it was opened here, from a list.
   * @returns whether it goes on as a line of that order
   */
  private joinOrder({ order_id, rec_id }: Reply): boolean {
    const { order } = this.config;
    if (!order_id || !order.placable || this.plan !== this.project) return false;
    assign(order, { orderID: String(order_id), recID: String(rec_id) });
    return (this.hasJoined = true);
  }

  // --- a new plan ---

  /** Opens the new plan, unless it was drawn on meanwhile. A copy belongs to no order yet. */
  private openNew(): void {
    const { config, logics, project } = this;
    const { openFolder, saveAs } = this.options;
    if (!openFolder) {
      logics.project.resetOrder(false);
      project.orderState = config.runMode === RunMode.ERP ? NEW_ORDER.store : NEW_ORDER.platform;
    }
    const { isAsStored } = this;
    this.succeed();
    if (!isAsStored) return; // what was drawn meanwhile would be lost
    DWPresenter.instance.execute(new ProjectCloseCommand());
    DWPresenter.instance.execute(new ProjectOpenCommand(project.id, { saveAs: saveAs && !openFolder }));
  }
}
