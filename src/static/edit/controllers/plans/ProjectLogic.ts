import { DesignFollowUtil, type Following } from '@edit/calculation/follow/DesignFollowUtil';
import { OrderData } from '@edit/catalog/business/OrderData';
import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { ModelingData } from '@edit/catalog/products/ModelingData';
import { PlanType } from '@edit/codes/PlanType';
import type { SiteEntry } from '@edit/controllers/canvas/SiteDrawing';
import { EditReach, reachOf } from '@edit/document/plan/EditReach';
import type { KeptCuts, ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { readOutline } from '@edit/document/walls/readOutline';
import { FrameCreateCommand } from '@edit/edits/frames/FrameCreateCommand';
import { ProjectClearCommand } from '@edit/edits/plan/ProjectClearCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh } from '@edit/framework/commands/Refresh';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { Journal, type Write } from '@edit/framework/records/Journal';
import type { JsonMap } from '@edit/framework/records/VO';
import { Network } from '@edit/framework/session/Network';
import { RunMode } from '@edit/framework/session/RunMode';
import { painted } from '@edit/framework/utils/painted';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { CommunitySearchCommand } from '@edit/server/business/CommunitySearchCommand';
import { ProjectListLoadDataCommand } from '@edit/server/plans/ProjectListLoadDataCommand';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { isOpenElsewhere } from '@edit/workflow/kept/openElsewhere';
import { ProjectOpenLocalCommand } from '@edit/workflow/kept/ProjectOpenLocalCommand';
import { ProjectOpenNewestCommand } from '@edit/workflow/kept/ProjectOpenNewestCommand';
import { LibraryFlow } from '@edit/workflow/library/LibraryFlow';
import { ProjectOpenCommand } from '@edit/workflow/opening/ProjectOpenCommand';
import { ProjectCloseCommand } from '@edit/workflow/ProjectCloseCommand';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { ProjectDeleteCommand } from '@edit/workflow/ProjectDeleteCommand';
import { type KeptPlan, localIdOf } from '@shared/plans/KeptPlanTable';
import { confirmSave } from './confirmSave';
import { PlanKeeping } from './PlanKeeping';
import { PlanLeaving } from './PlanLeaving';
import { PlanNames } from './PlanNames';
import { PlanSaving } from './PlanSaving';
import { PlanWork } from './PlanWork';

/** The open plan: what follows from its edits, and plans in turn. */
export class ProjectLogic extends DWLogic {
  readonly work = new PlanWork();
  readonly names = new PlanNames(this.work);
  readonly keeping = new PlanKeeping(this.work, this.names);
  readonly leaving = new PlanLeaving(this.work);
  readonly saving = new PlanSaving(this.names, this.keeping, this.leaving);
  /** The plan panel was opened from the start guide, and closing it leads back there. */
  private fromGuild = false;
  /** The search that has found the listed plans. */
  private search: readonly string[] = [];

  /**
   * For commands that have changed the structure or the sizes of the design: brings in line what follows from it, and has
   * it all drawn anew. Call it once the records are as they should be.
   * @param following `{ placeTexts: true }` for what has moved or resized parts
   */
  updateDesign(following: Following = {}): void {
    const { frame, planform, ruler, sketch, text } = this.logics;
    const { setting } = this.config;
    if (this.plan) DesignFollowUtil.update(this.plan, { jointLabels: setting.hasRigupText, ...following });
    sketch.updateAll();
    frame.showAngleLabels();
    text.updateChanged();
    ruler.updateRulers();
    planform.update();
  }

  // --- what is stale of it ---

  /** Says why the plan and its order may not be changed. False, and silent, when they may. */
  refusesEdits(): boolean {
    const lock = ProjectUtil.retrieveLock();
    if (lock) CVPrompt.show(lock);
    return lock !== '';
  }

  /**
   * Marks what an edit has made out of date, when its command ends and again after its undo and redo, so that commands
   * needn't. An edit of a locked plan is taken back.
   */
  markWritten(writes: readonly Write[]): void {
    const reach = this.plan ? reachOf(this.plan, writes) : EditReach.NONE;
    if (reach === EditReach.NONE) return;
    const lock = ProjectUtil.retrieveLock();
    if (lock) throw new RefusedError(lock);
    const markStale = (): void => {
      if (reach === EditReach.COUNT) this.invalidateCheck();
      if (reach === EditReach.DESIGN) this.invalidateValidate();
      if (reach === EditReach.LAYOUT) this.invalidateCalculate();
    };
    if (reach >= EditReach.LAYOUT) this.leaveCuts(this.plan!);
    markStale();
    Refresh.repeat(markStale);
    this.work.markUnsaved();
  }

  /** Keeps the cuts with the design that they were saved with, also after an undo or redo across a save. */
  private leaveCuts(plan: ProjectData): void {
    let others: KeptCuts | null = null;
    const swap = (): void => Journal.aside(() => ([plan.cuts, others] = [others, plan.cuts]));
    Journal.write(swap, swap, null);
  }

  /**
   * Marks the plan as changed, or as validated.
   * @param pass the result of a validation, -1 to keep the present one
   */
  invalidateValidate(need = true, pass = 0): void {
    if (need) {
      this.logics.edge.clearTips();
      this.logics.notice.clear();
      this.mark({ needValidate: true, passValidate: 0 });
      this.invalidateCalculate();
    } else this.mark({ needValidate: false, ...(pass > -1 && { passValidate: pass }) });
    const { quick } = this.config.menu;
    if (quick && this.plan) quick.enabled = this.plan.hasPassed || this.plan.emptyParts;
    this.logics.toolBar.updateState();
  }

  /** Has an unchanged design checked once more. Its price stays valid, so that the user is told if it changes. */
  invalidateCheck(): void {
    const { priceOutdated } = this.plan ?? {};
    this.invalidateValidate();
    this.mark({ priceOutdated });
  }

  /** Sizes are stale, and with them all that is made from them. */
  invalidateCalculate(need = true): void {
    this.mark({ needCalculate: need });
    if (!need) return this.offerCuts();
    this.invalidateModel();
    this.invalidateBudgetAndPrice();
  }

  /** Plans that were stored without a cut list can be saved with it now. */
  private offerCuts(): void {
    const { plan } = this;
    if (plan?.id && !plan.cuts && !plan.needSave) this.work.offerSave();
  }

  invalidateModel(need = true): void {
    this.mark({ needModel: need, ...(need && { model: null }) });
  }

  invalidateBudgetAndPrice(need = true): void {
    this.mark({ needBudget: need, needPrice: need, priceOutdated: need, ...(need && { budget: null }) });
  }

  /** For changes outside of commands, which mark what they have written by themselves. */
  invalidateDesign(): void {
    this.mark({ cuts: null });
    this.invalidateValidate();
    this.invalidateSave();
  }

  /** The plan differs from its stored copy, or has been stored. @returns the former mark */
  invalidateSave(need = true): boolean {
    return this.work.invalidateSave(need);
  }

  private mark(marks: Partial<ProjectData>): void {
    if (this.plan) assign(this.plan, marks);
  }

  // --- plans ---

  /** Shows the panel of stored plans, or hides it. */
  displayView(show: boolean, _state: string | null = null, fromGuild = false): void {
    this.logics.design.displayView(this.views.project, show);
    this.fromGuild = show && fromGuild;
    if (show && !Network.isLost) this.goto(1);
  }

  exit(): void {
    if (this.fromGuild) this.logics.guild.displayView(true);
    this.displayView(false);
  }

  /** The panel looks the same for whatever it was opened. */
  switchState(_state: string): void {}

  /** Loads a page of the stored plans. @param search plan id, name, and the first and last day of creation */
  goto(page: number, search: readonly string[] = []): void {
    this.search = search;
    this.execute(new ProjectListLoadDataCommand(page, ...search));
  }

  /** Takes everything out of the open plan. */
  clear(): void {
    if (!this.plan || this.plan.empty) return;
    void this.work.keepUnsaved(); // so that the drawing can be offered again
    this.execute(new ProjectClearCommand());
  }

  /** Starts another plan for the chosen product. */
  newPlan(): void {
    this.leave(() => this.newPlanInternal());
  }

  /** Starts a new plan without questions. It isn't for the opening that was measured for the former one. */
  newPlanInternal(): void {
    this.config.yun.projectInfo = null;
    this.startPlan(LibraryFlow.NEW, true);
  }

  /** Starts a plan for one more opening of the open order. */
  addOrderHole(): void {
    this.startPlan(LibraryFlow.ORDER, false);
  }

  private startPlan(flow: number, clearOrder: boolean): void {
    const { modeling } = this.logics;
    modeling.setFlowState(flow, clearOrder);
    modeling.create();
  }

  /** Closes the open plan and starts a new one, with the design of a library model if there is one. */
  create(modeling: ModelingData | null = null, resetOrder = true): void {
    this.close(resetOrder);
    if (!resetOrder) this.logics.orderMain.selectRec(null); // it is none of the order's lines yet
    this.newProject(modeling);
    if (resetOrder) this.resetOrder();
  }

  newProject(modeling: ModelingData | null = null): void {
    const { product, runMode, yun } = this.config;
    const platform = runMode === RunMode.CVN;
    const raw = {
      planname: (platform && yun.planname) || ProjectUtil.createName(),
      customername: platform ? yun.customername : '',
      customertel: platform ? yun.customertel : '',
      order_state: platform ? '1' : '10',
      plan_type: PlanType.ALONE, // a save into an order has no panel that sets this
      holeWidth: yun.length,
      holeHeight: yun.height,
      holeThickness: yun.width,
    };
    this.execute(new ProjectCreateCommand(raw, modeling));
    const outline = measuredOutline(yun.projectInfo);
    if (outline && product.data) this.execute(new FrameCreateCommand(outline));
  }

  /**
   * Opens a stored plan by its id, or a library model.
   * @param options.close also leaves the open order
   * @param options.local the plan is a file at hand
   * @param options.isDraft one that this device has only as it was left
   */
  open(plan: string | ModelingData | JsonMap, { close = true, local = false, isDraft = false } = {}): void {
    this.displayView(false);
    this.close(close);
    if (close) this.resetOrder();
    else this.logics.orderMain.selectRec(null);
    if (local) this.execute(new ProjectOpenLocalCommand(plan as JsonMap, isDraft));
    else if (typeof plan === 'string') this.execute(new ProjectOpenNewestCommand(plan));
    else this.execute(new ProjectOpenCommand(plan as ModelingData));
  }

  /** Leaves the open plan for a stored one. @param go closes the list that it was chosen in */
  openStored(id: string, go: () => void): void {
    this.leave(async () => {
      // Closing a list and a drawing takes its time.
      const release = this.logics.design.holdLoading('正在打开方案...');
      try {
        await painted();
        go();
        this.logics.modeling.displayView(false); // a session begins with the library
        this.open(id);
      } finally {
        release();
      }
    });
  }

  /**
   * Leaves the open plan for one that this device has kept, in its newest state: another window may have changed or
   * saved it.
   * @param go closes the list that it was chosen in
   */
  async openKept(listed: KeptPlan, go = (): void => {}): Promise<void> {
    const release = this.logics.design.holdLoading('正在打开方案...'); // other windows have a moment to answer
    const kept = await this.takeKept(listed).finally(release);
    if (!kept) return;
    this.leave(() => {
      go();
      this.logics.modeling.displayView(false);
      this.open(kept.file, { local: true, isDraft: !kept.isWanted });
    });
  }

  private async takeKept(listed: KeptPlan): Promise<KeptPlan | null> {
    if (await this.isTaken(listed)) return null;
    const kept = (await LocalPlanUtil.list()).find((plan) => localIdOf(plan) === localIdOf(listed));
    if (!kept) CVPrompt.show('该方案已不在本地，请重新打开列表！');
    return kept ?? null;
  }

  /** Whether another window works on a plan of this device, which the user then reads. */
  async isTaken(kept: KeptPlan): Promise<boolean> {
    const isTaken = await isOpenElsewhere(localIdOf(kept));
    if (isTaken) CVPrompt.show('该方案已在另一个窗口中打开！');
    return isTaken;
  }

  /** Deletes what this device has kept of a plan. If it is open, it stays on the screen, unsaved. */
  async removeKept(kept: KeptPlan): Promise<void> {
    await LocalPlanUtil.remove(kept.id);
    if (localIdOf(kept) === this.plan?.localId) this.work.reclaim();
  }

  /** Closes the plan, unless it is empty and has no customer of an order to forget. */
  close(clearOrder = true): void {
    const leavesOrder = clearOrder && !this.config.order.placable;
    if (this.plan && (!this.plan.empty || leavesOrder)) this.execute(new ProjectCloseCommand(clearOrder));
  }

  /** Deletes a stored plan; an empty one takes the place of the open one. Nothing can be undone any more then. */
  remove(plan: ProjectData): void {
    const remove = new ProjectDeleteCommand(plan);
    remove.addEventListener(CommandEvent.COMMAND_END, () => {
      if (!remove.success) return;
      if (plan.id && plan.id === this.plan?.id) this.create();
      this.logics.design.clearQueue();
    });
    this.execute(remove);
    this.goto(1, this.search);
  }

  /** From now on plans belong to no order. */
  resetOrder(shown = true): void {
    const { order } = this.config;
    order.data = new OrderData();
    order.rec = new OrderGoodsData({ goods_num: 1, remark: '' });
    order.orderID = order.recID = '';
    this.views.orderMain?.setData(shown ? order.data : null);
  }

  // --- saving and leaving ---

  save(): void {
    this.saving.save();
  }

  saveAs(): void {
    this.saving.saveAs();
  }

  finish(): void {
    this.saving.finish();
  }

  publish(): void {
    this.saving.publish();
  }

  submit(): void {
    this.saving.submit();
  }

  /** Saves the plan, after a question if that may be a mistake. @param go what comes then, by default a new plan */
  newPlanCheck(go: (() => void) | null = null): void {
    confirmSave(this.plan!, () => this.saveInternal(go));
  }

  saveInternal(go: (() => void) | null = null): void {
    this.saving.saveInternal(go);
  }

  saveLocal(then?: () => void, wasTried?: boolean): void {
    this.keeping.saveLocal(then, wasTried);
  }

  /** To be called for every way out of the plan, see `PlanLeaving`. */
  leave(go: () => void, stay: (() => void) | null = null): void {
    this.leaving.leave(go, stay);
  }

  // --- whom the plan is for ---

  /** The plan panel names no store. */
  setDealerAddress(): void {}

  setCustomerAddress(): void {
    this.views.project?.resetCustomerAddress();
    if (this.config.customer.data?.areaID) this.loadCommunityList();
  }

  loadCommunityList(): void {
    const { community, customer } = this.config;
    const { provinceID = '', cityID = '', areaID = '' } = customer.data ?? {};
    community.areaList = [];
    this.execute(
      new CommunitySearchCommand({ province_id: provinceID, city_id: cityID, area_id: areaID, searchKey: '' }),
    );
  }
}

/** The outline of the measured opening that a new plan is for; one with holes in it is no frame. */
function measuredOutline(projectInfo: readonly object[] | null): Shape2D | null {
  const entries = (projectInfo ?? []) as (SiteEntry & { index?: number })[];
  const entry = entries.length > 1 ? entries.findLast(({ index }) => index === 0) : entries[0];
  if (!entry?.outLine || entry.holes?.length) return null;
  const outline = readOutline(entry.outLine);
  return outline && Shape2DUtil.adjust(outline, true, ['x', 'y'], [1, -1]);
}
