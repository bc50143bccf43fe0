import { PlanType } from '@edit/codes/PlanType';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Network } from '@edit/framework/session/Network';
import { RunMode } from '@edit/framework/session/RunMode';
import { CanvasMode } from '@edit/views/pointer/CanvasMode';
import { ExitDWCommand } from '@edit/workflow/ExitDWCommand';
import { ProjectCloseCommand } from '@edit/workflow/ProjectCloseCommand';
import { ProjectNewCommand } from '@edit/workflow/ProjectNewCommand';
import { PublishModelCommand } from '@edit/workflow/publishing/PublishModelCommand';
import {
  decideFinish,
  decideSave,
  type SaveSituation,
  type SaveStep,
  type SaveType,
} from '@edit/workflow/saving/decideSave';
import { beginAnew } from '@edit/workflow/saving/saveApart';
import { isForAnother } from '@edit/workflow/people';
import { confirmSave, confirmUnfilled } from './confirmSave';
import type { PlanKeeping } from './PlanKeeping';
import type { PlanLeaving } from './PlanLeaving';
import type { PlanNames } from './PlanNames';
import { saveThen } from './saveThen';

/** How the open plan is saved: into which order, under which name, and what comes after it. */
export class PlanSaving extends DWLogic {
  /** What the user was leaving the plan for when a panel asked first; none for a new plan. */
  private next: (() => void) | null = null;
  /** Gives the plan its own names again, in place of those for a copy of it. */
  private nameAsBefore = (): void => {};

  constructor(
    private readonly names: PlanNames,
    private readonly keeping: PlanKeeping,
    private readonly leaving: PlanLeaving,
  ) {
    super();
  }

  // --- what the buttons do ---

  save(): void {
    if (!this.plan) return;
    this.next = null;
    const step = decideSave(this.situation);
    this.take(step);
    if (step.do !== 'nothing') this.views.project?.resetData();
  }

  /** Stores a copy under another name. */
  saveAs(): void {
    const { order } = this.config;
    const { plan } = this;
    if (!plan || plan.empty) return void CVPrompt.show('方案数据为空！');
    if (!order.placable && !order.recID) return void CVPrompt.show('请先保存当前方案！');
    confirmUnfilled(plan, () => {
      this.nameAsBefore = this.names.of(plan);
      this.askName('saveAs');
    });
  }

  /** Saves what has changed, and leaves the editor. */
  finish(): void {
    if (this.plan) this.take(decideFinish(this.situation), true);
  }

  publish(): void {
    const { config, plan } = this;
    if (!plan?.model) return void CVAlert.show('提示', '模型数据为空！');
    const go = (): void => {
      if (plan.id && config.yun.isMine) this.execute(new PublishModelCommand());
      else this.askName('publish');
    };
    if (plan.needSave) confirmSave(plan, go);
    else go();
  }

  /** To be called when the plan panel has given the plan its name and customer. */
  submit(): void {
    const { plan } = this;
    if (plan && Network.isWeak) return this.submitHere(plan);
    this.logics.project.displayView(false);
    if (!plan) return;
    const openFolder = Boolean(plan.parentId) || plan.planType === PlanType.FOLDER;
    const { saveType } = this.config.project;
    const { next } = this;
    if (saveType === 'create')
      this.leaving.saveToLeave(plan, {}, next, () => plan.saveSuccess && this.goOn(next)); // else it stays
    else if (saveType === 'save') saveThen(plan, { openFolder });
    else if (saveType === 'saveAs') this.saveCopy(plan);
    else if (saveType === 'publish')
      saveThen(plan, {}, () => void (plan.saveSuccess && CVPrompt.show('方案已保存，请再次点击“发布”！')));
    else if (saveType === 'finish') this.saveAndExit(plan);
  }

  private saveAndExit(plan: ProjectData): void {
    saveThen(plan);
    this.execute(new ExitDWCommand(true));
  }

  private saveCopy(plan: ProjectData): void {
    const asBefore = isForAnother({ label: plan.user, tel: plan.tel }) ? beginAnew(plan) : (): void => {};
    saveThen(plan, { saveAs: true }, () => {
      if (plan.saveSuccess) return;
      asBefore();
      this.nameAsBefore();
    });
  }

  /** @param next what the plan was saved for, by default a new plan */
  private goOn(next: (() => void) | null): void {
    if (next) return next();
    this.execute(new ProjectCloseCommand());
    this.execute(new ProjectNewCommand());
  }

  /** As `submit`, on this device. The panel stays open when the user says no. */
  private submitHere(plan: ProjectData): void {
    const { saveType } = this.config.project;
    const { next } = this;
    const isCopy = saveType === 'saveAs';
    const name = this.names.of(plan);
    this.keeping.askToKeep(
      () => {
        this.logics.project.displayView(false);
        if (saveType === 'create') this.goOn(next);
        if (saveType === 'finish') this.execute(new ExitDWCommand(false));
      },
      isCopy ? () => this.keeping.becomeCopy(plan, name) : undefined,
    );
    if (isCopy) this.nameAsBefore();
  }

  // --- saving to go on ---

  /**
   * Saves the plan to go on, without a question. A plan that has no name yet gets one in the plan panel first.
   * @param go what comes after a save that went well, in place of a new plan
   */
  saveInternal(go: (() => void) | null): void {
    const { config, plan } = this;
    if (!plan) return;
    this.next = go;
    const next = go ?? ((): void => this.logics.project.newPlanInternal());
    if (Network.isWeak && (plan.id || !config.order.placable)) return this.keeping.askToKeep(next);
    if (plan.id) {
      if (plan.schemeOutdated) CVAlert.show('提示', '该方案数据已过期，请先点击数据验证！');
      else this.leaving.saveToLeave(plan, {}, go, () => plan.saveSuccess && next());
      return;
    }
    if (config.order.placable) return this.askName('create');
    // The plan becomes a line of the open order. For several frames the panel asks first.
    const several = plan.ownModules.length > 1;
    this.showResult(several ? 's0' : 's1', !go);
    if (!several) this.saveIntoOrder(plan, false, go, next);
  }

  // --- steps ---

  private get situation(): SaveSituation {
    const { config, plan } = this;
    return {
      isOffline: Network.isWeak,
      isEditable: plan?.editable ?? false,
      lock: ProjectUtil.retrieveLock(),
      isPlacable: config.order.placable,
      hasID: Boolean(plan?.id),
      isOwn: config.yun.isMine,
      isStoreMode: config.runMode === RunMode.ERP,
      isStorePlan: config.project.planType === RunMode.ERP,
      isChanged: plan?.needSave ?? false,
      isEmpty: plan?.empty ?? true,
      modules: plan?.ownModules.length ?? 0,
      splitSetting: config.setting.autoSplit,
    };
  }

  /** @param leaves once the plan is saved */
  private take(step: SaveStep, leaves = false): void {
    const plan = this.plan!;
    if (step.do === 'say') CVPrompt.show(step.text);
    else if (step.do === 'leave') this.execute(new ExitDWCommand(false));
    else if (step.do === 'keep')
      this.keeping.askToKeep(leaves ? () => this.execute(new ExitDWCommand(false)) : undefined);
    else if (step.do === 'askName') confirmUnfilled(plan, () => this.askName(step.type));
    else if (step.do === 'save') confirmSave(plan, () => (leaves ? this.saveAndExit(plan) : saveThen(plan)));
    else if (step.do === 'addToOrder') {
      this.views.orderResult?.setNewPlan(false); // the panel doesn't ask about a new plan
      this.addToOrder(step.split);
    } else if (step.do === 'askSplit') this.showResult('s0', false);
  }

  private askName(type: SaveType): void {
    CanvasMode.stop(); // else the back key would first end the tool
    this.config.project.saveType = type;
    this.logics.project.displayView(true, 'create');
  }

  private showResult(state: string, newPlan: boolean): void {
    CanvasMode.stop();
    const { orderResult } = this.views;
    orderResult?.setCurrentState(state);
    orderResult?.setNewPlan(newPlan);
    this.logics.design.displayView(orderResult, true);
  }

  /** @param split each frame becomes a line of its own */
  addToOrder(split: boolean): void {
    const { plan } = this;
    if (!plan) return;
    if (plan.ownModules.length < 2) this.showResult('s1', false);
    this.saveIntoOrder(plan, split, this.next);
  }

  /** @param then only after a save that went well */
  private saveIntoOrder(plan: ProjectData, split: boolean, next: (() => void) | null, then = next): void {
    this.leaving.saveToLeave(plan, { tip: false, split }, next, () => {
      if (plan.saveSuccess) then?.();
      else this.logics.orderMain.displayResult(false); // without a save it has no button to close it
    });
  }
}
