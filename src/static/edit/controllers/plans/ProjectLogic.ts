import { DesignFollowUtil, type Following } from '@edit/calculation/follow/DesignFollowUtil';
import { OrderData } from '@edit/catalog/business/OrderData';
import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { ModelingData } from '@edit/catalog/products/ModelingData';
import type { SiteEntry } from '@edit/controllers/canvas/SiteDrawing';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { Command } from '@edit/framework/commands/Command';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Logger } from '@edit/framework/messages/Logger';
import type { JsonMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { RunMode } from '@edit/framework/session/RunMode';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { CommunitySearchCommand } from '@edit/server/loaders/CommunitySearchCommand';
import { STANDARD_ORDER } from '@edit/server/loaders/OrderTypeListLoadDataCommand';
import { ProjectListLoadDataCommand } from '@edit/server/loaders/ProjectListLoadDataCommand';
import { FrameCreateCommand } from '@edit/structure/FrameCreateCommand';
import { ProjectClearCommand } from '@edit/structure/ProjectClearCommand';
import { readOutline } from '@edit/tools/readOutline';
import { LocalPlanUtil } from '@edit/workflow/LocalPlanUtil';
import { ProjectCloseCommand } from '@edit/workflow/ProjectCloseCommand';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { ProjectDeleteCommand } from '@edit/workflow/ProjectDeleteCommand';
import { ProjectOpenCommand } from '@edit/workflow/ProjectOpenCommand';
import { ProjectOpenLocalCommand } from '@edit/workflow/ProjectOpenLocalCommand';
import { ExitDWCommand } from '@edit/workflow/ExitDWCommand';
import { ProjectNewCommand } from '@edit/workflow/ProjectNewCommand';
import { PublishModelCommand } from '@edit/workflow/publishing/PublishModelCommand';
import {
  decideFinish,
  decideSave,
  type SaveSituation,
  type SaveStep,
  type SaveType,
} from '@edit/workflow/saving/decideSave';
import { LibraryFlow } from './LibraryFlow';
import { PlanMarks } from './PlanMarks';

/** A plan that is a folder of others, or lies in one. */
const FOLDER = 1;
const ALONE = 2;

/** Stores a copy; shows the user what happens; makes each frame an order line of its own; opens the plan again. */
type SaveWishes = [saveAs?: boolean, tip?: boolean, split?: boolean, openFolder?: boolean];

/** The open plan: what follows from its edits, plans in turn, saving. */
export class ProjectLogic extends PlanMarks {
  /**
   * Stores a plan; its `saveSuccess` then tells whether that went well. Start-up fills it; left out, plans are only kept
   * in this browser.
   */
  static createSave: ((plan: ProjectData, ...wishes: SaveWishes) => Command) | null = null;

  /** The plan panel was opened from the start guide, and closing it leads back there. */
  private fromGuild = false;

  /**
   * For commands that have changed the structure or the sizes of the design: brings in line what follows from it, has it
   * all drawn anew and marks the plan. Call it once the records are as they should be.
   * @param following `{ placeTexts: true }` for what has moved or resized parts
   */
  updateDesign(following: Following = {}): void {
    this.alignDesign(following);
    this.invalidateDesign();
  }

  /** As `updateDesign`, for who marks the plan in another way. */
  alignDesign(following: Following = {}): void {
    const { frame, planform, ruler, sketch, text } = this.logics;
    const { setting } = this.config;
    if (this.data) DesignFollowUtil.update(this.data, { jointLabels: setting.hasRigupText, ...following });
    sketch.updateAll();
    frame.showAngleLabels();
    text.update();
    ruler.updateRulers();
    planform.update();
  }

  // --- plans ---

  /** Shows the panel of stored plans, or hides it. */
  displayView(show: boolean, _state: string | null = null, fromGuild = false): void {
    this.logics.design.displayView(this.views.project, show);
    this.fromGuild = show && fromGuild;
    if (show) this.goto(1);
  }

  exit(): void {
    if (this.fromGuild) this.logics.guild.displayView(true);
    this.displayView(false);
  }

  /** The panel looks the same for whatever it was opened. */
  switchState(_state: string): void {}

  /** Loads a page of the stored plans. @param search plan id, name, and the first and last day of creation */
  goto(page: number, search: readonly string[] = []): void {
    this.execute(new ProjectListLoadDataCommand(page, ...search));
  }

  /** Takes everything out of the open plan. */
  clear(): void {
    if (this.data && !this.data.empty) this.execute(new ProjectClearCommand());
  }

  /** Starts another plan for the chosen product. Unsaved work is first offered to be saved. */
  newPlan(): void {
    const plan = this.data;
    if (!plan?.needSave || plan.empty) return this.newPlanInternal();
    const save = { label: '是', callback: () => this.newPlanCheck() };
    const drop = { label: '否', callback: () => this.newPlanInternal() };
    const buttons = [...(ProjectLogic.createSave ? [save] : []), drop, { label: '取消', callback: null }];
    CVAlert.show('提示', '该方案尚未保存，需要保存吗？', null, ...buttons);
  }

  /** Without questions. The new plan has nothing to do with the opening that was measured for the former one. */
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
      plan_type: ALONE, // saved into an order, nobody asks where it goes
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
   * @param close also leaves the open order
   * @param local the plan is a file at hand
   */
  open(plan: string | ModelingData | JsonMap, close = true, local = false): void {
    this.displayView(false);
    this.close(close);
    if (close) this.resetOrder();
    if (local) this.execute(new ProjectOpenLocalCommand(plan as JsonMap));
    else this.execute(new ProjectOpenCommand(plan as string | ModelingData));
  }

  /** An empty plan has nothing to close. */
  close(clearOrder = true): void {
    if (this.data && !this.data.empty) this.execute(new ProjectCloseCommand(clearOrder));
  }

  /** Deletes a stored plan. Nothing can be undone any more, whichever plan it was. */
  remove(plan: ProjectData): void {
    if (plan.id && plan.id === this.data?.id) this.close();
    this.execute(new ProjectDeleteCommand(plan));
    this.goto(1);
    this.logics.design.clearQueue();
  }

  /** From now on plans belong to no order. */
  resetOrder(shown = true): void {
    const { order } = this.config;
    order.data = new OrderData();
    order.rec = new OrderGoodsData({ goods_num: 1, remark: '' });
    order.orderID = order.recID = '';
    order.orderType = order.orderTypes.find(({ id }) => id === STANDARD_ORDER) ?? order.orderType;
    this.views.orderMain?.setData(shown ? order.data : null);
  }

  // --- saving ---

  /** Saves the plan and starts another one. */
  newPlanCheck(): void {
    this.confirmUnfilled(() => this.saveInternal());
  }

  /** A plan can be saved with openings that nothing fills, but hardly anybody wants that. */
  private confirmUnfilled(go: () => void): void {
    const plan = this.data;
    if (!plan?.needValidate || !plan.areaEmpty) return go();
    const buttons = [
      { label: '是', callback: go },
      { label: '否', callback: null },
    ];
    CVAlert.show('安全警告', '有分隔未填充扇，请确定设计方案，是否继续？', null, ...buttons);
  }

  /** As `newPlanCheck`, without its question. A plan that has no name yet gets one in the plan panel first. */
  saveInternal(): void {
    const { config, data: plan } = this;
    if (!plan) return;
    if (plan.id) {
      if (plan.schemeOutdated) CVAlert.show('提示', '该方案数据已过期，请先点击数据验证！');
      else this.saveThen(plan, [], () => plan.saveSuccess && this.newPlanInternal());
      return;
    }
    if (config.order.placable) return this.askName('create');
    // It becomes a line of the open order; the panel asks about several frames.
    const several = plan.modules.length > 1;
    this.showResult(several ? 's0' : 's1', true);
    if (!several) this.saveIntoOrder(plan, false, () => this.newPlanInternal());
  }

  /** Keeps the plan in this browser. The server is tried before, which also makes the picture of the plan. */
  saveLocal(): void {
    const plan = this.data;
    if (!plan) return;
    this.saveThen(plan, [false, false], () => {
      try {
        LocalPlanUtil.keep(plan);
        CVAlert.show('提示', plan.saveSuccess ? '方案保存成功！' : '方案已保存到本地！');
      } catch (error) {
        Logger.log(error);
        CVAlert.show('提示', '浏览器存储空间不足，方案没有保存到本地！');
      }
    });
  }

  /** @param then also after a save that has failed */
  private saveThen(plan: ProjectData, wishes: SaveWishes, then: () => void): void {
    const save = ProjectLogic.createSave?.(plan, ...wishes);
    if (!save) return then();
    const go = (): void => {
      save.removeEventListener(CommandEvent.COMMAND_END, go);
      then();
    };
    save.addEventListener(CommandEvent.COMMAND_END, go);
    this.execute(save);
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

  // --- what the buttons do ---

  private get situation(): SaveSituation {
    const { config, data: plan } = this;
    return {
      isOffline: StorageUtil.local.getItem('net') === '0',
      isForOrder: Boolean(flashvars.orderid),
      isEditable: plan?.editable ?? false,
      isPlacable: config.order.placable,
      hasID: Boolean(plan?.id),
      isOwn: config.yun.isMine,
      isStoreMode: config.runMode === RunMode.ERP,
      isStorePlan: config.project.planType === RunMode.ERP,
      isChanged: plan?.needSave ?? false,
      isEmpty: plan?.empty ?? true,
      modules: plan?.modules.length ?? 0,
      splitSetting: config.setting.autoSplit,
    };
  }

  save(): void {
    if (!this.data) return;
    const step = decideSave(this.situation);
    this.take(step);
    if (step.do !== 'nothing') this.views.project?.resetData();
  }

  /** Stores a copy under another name. */
  saveAs(): void {
    const { order } = this.config;
    if (!this.data || this.data.empty) return void CVPrompt.show('方案数据为空！');
    if (!order.placable && !order.recID) return void CVPrompt.show('请先保存当前方案！');
    this.confirmUnfilled(() => this.askName('saveAs'));
  }

  /** Saves what has changed, and leaves the editor. */
  finish(): void {
    if (this.data) this.take(decideFinish(this.situation), true);
  }

  publish(): void {
    const { config, data: plan } = this;
    if (!plan?.model) return void CVAlert.show('提示', '模型数据为空！');
    const go = (): void => {
      if (plan.id && config.yun.isMine) this.execute(new PublishModelCommand());
      else this.askName('publish');
    };
    if (plan.needSave) this.confirmUnfilled(go);
    else go();
  }

  /** @param leaves once the plan is saved */
  private take(step: SaveStep, leaves = false): void {
    const plan = this.data!;
    if (step.do === 'say') {
      if (step.isAlert) CVAlert.show('提示', step.text);
      else CVPrompt.show(step.text);
    } else if (step.do === 'leave') this.execute(new ExitDWCommand(false));
    else if (step.do === 'askName') this.confirmUnfilled(() => this.askName(step.type));
    else if (step.do === 'save')
      this.confirmUnfilled(() => {
        this.saveThen(plan, [], () => {});
        if (leaves) this.execute(new ExitDWCommand(true));
      });
    else if (step.do === 'addToOrder') this.addToOrder(step.split);
    else if (step.do === 'askSplit') this.showResult('s0', false);
  }

  private showResult(state: string, newPlan: boolean): void {
    const { orderResult } = this.views;
    orderResult?.setCurrentState(state);
    orderResult?.setNewPlan(newPlan);
    this.logics.design.displayView(orderResult, true);
  }

  /** @param split each frame becomes a line of its own */
  addToOrder(split: boolean): void {
    const plan = this.data;
    if (!plan) return;
    if (plan.modules.length < 2) this.showResult('s1', false);
    this.saveIntoOrder(plan, split);
  }

  /** @param then only after a save that went well */
  private saveIntoOrder(plan: ProjectData, split: boolean, then = (): void => {}): void {
    this.saveThen(plan, [false, false, split], () => {
      if (plan.saveSuccess) then();
      else this.logics.orderMain.displayResult(false); // it has no button while it waits
    });
  }

  private askName(type: SaveType): void {
    this.config.project.saveType = type;
    this.displayView(true, 'create');
  }

  /** The plan panel has given the plan its name and customer. */
  submit(): void {
    const plan = this.data;
    this.displayView(false);
    if (!plan) return;
    const next = (): void => {
      if (!plan.saveSuccess) return; // the user keeps what couldn't be saved
      this.execute(new ProjectCloseCommand());
      this.execute(new ProjectNewCommand());
    };
    const openFolder = Boolean(plan.parentId) || plan.planType === FOLDER;
    const { saveType } = this.config.project;
    if (saveType === 'create') this.saveThen(plan, [], next);
    else if (saveType === 'save') this.saveThen(plan, [false, true, false, openFolder], () => {});
    else if (saveType === 'saveAs') this.saveThen(plan, [true], () => {});
    else if (saveType === 'publish')
      this.saveThen(plan, [], () => void (plan.saveSuccess && CVPrompt.show('方案已保存，请再次点击“发布”！')));
    else if (saveType === 'finish') this.saveThen(plan, [], () => {});
    if (saveType === 'finish') this.execute(new ExitDWCommand(true));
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
