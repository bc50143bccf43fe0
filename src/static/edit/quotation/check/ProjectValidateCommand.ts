import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { OperationUtil } from '@edit/document/plan/OperationUtil';
import { PriceData } from '@edit/document/plan/PriceData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { sheetsOf } from '@edit/document/plan/sheetsOf';
import { sortBales } from '@edit/document/plan/sortBales';
import { withCoords } from '@edit/document/plan/withCoords';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { NoticeData, type NoticeType } from '@edit/framework/messages/NoticeData';
import { assign } from '@edit/framework/records/assign';
import { Memo } from '@edit/framework/records/Memo';
import { RunMode } from '@edit/framework/session/RunMode';
import { painted } from '@edit/framework/utils/painted';
import type { OptionOwner } from '@edit/server/products/seriesSources';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { runLoads } from '@edit/server/runLoads';
import { OrderOptionListLoadDataCommand } from '@edit/server/schemes/OrderOptionListLoadDataCommand';
import { BudgetData } from '../budget/BudgetData';
import { ProjectCheckDatasOutdatedOutdated } from '../outdated/ProjectCheckDatasOutdatedOutdated';
import { PriceSumUtil } from '../price/PriceSumUtil';
import { ProjectExportPriceCommand } from '../price/ProjectExportPriceCommand';
import { ProjectCalculateCommand } from '../ProjectCalculateCommand';
import { EmptyAreaCheckCommand } from './EmptyAreaCheckCommand';
import { LimitCheckUtil } from './LimitCheckUtil';
import { OptionCheckUtil } from './OptionCheckUtil';
import { ProfileCheckUtil } from './ProfileCheckUtil';
import { ProjectVaildateSapwoodCommand } from './ProjectVaildateSapwoodCommand';

const { FAILED, LIMIT_FAILED, LIMIT_WARING, PASSED, UN_CHECKED } = ValidateStateConsts;
/** The customer's, and what the store itself pays. */
const SHEETS = ['price', 'priceForStore'] as const;

/** After this the user may go on without waiting for the server, in seconds. */
const PATIENCE = 30;

/** What the log and the report say of a state. */
const TEXTS: Readonly<Record<number, { log: string; report: string }>> = {
  [UN_CHECKED]: { log: '未验证', report: '-数据未验证！' },
  [PASSED]: { log: '验证通过', report: '-数据验证通过！' },
  [FAILED]: { log: '验证没有通过', report: '-数据验证没有通过！' },
  [LIMIT_WARING]: { log: '验证超限', report: '-限制警告！' },
  [LIMIT_FAILED]: { log: '限制不通过', report: '-限制不通过！' },
};

/**
 * Holds a plan against the shop's catalog, before it is priced, saved or shown: first the questions it is ordered with,
 * then the materials it names, its openings, profiles and edge materials, and at last the limits of what can be made. A
 * plan that passes is calculated and priced.
 */
export class ProjectValidateCommand extends DWCommand {
  /** @param tip shows progress and result */
  constructor(
    private target: ProjectData | null = null,
    private readonly tip = true,
  ) {
    super({ sync: false, revokable: false });
  }

  /** The limits couldn't be loaded. */
  private isUnlimited = false;

  /** The open plan, unless another one was given. */
  get project(): ProjectData {
    return (this.target ??= this.plan!);
  }

  override async processExecute(): Promise<void> {
    const { logics, project } = this;
    if (logics.property.checkOrderOptions(project).length) return this.stop();
    this.begin();
    try {
      if (this.tip) await painted();
      const isUnasked = project.modules.some((module) => !module.orderOptions?.length && ownerOf(module));
      if ((project.needOOValidate || isUnasked) && !(await this.preOrderOptions())) return this.stop();
      if (project.emptyParts) return this.failEmpty();
      if (!(await this.preValidate())) return this.stop();
      await (this.validate() ? this.passValidate() : this.notPassValidate());
      this.finishValidate();
    } catch (error) {
      this.stop();
      throw error;
    }
  }

  private begin(): void {
    this.logics.notice.clearFindings();
    assign(this.project, { validating: true, needValidate: false, orderOptionsChanged: false });
    if (this.tip) this.logics.design.displayLoading(true, '数据验证中，请稍后...', PATIENCE, () => this.cancelVali());
  }

  /** Leaves the plan as one that still has to be checked. Nothing to do for one that was cancelled or closed. */
  private stop(): void {
    if (!this.executing) return;
    if (this.project === this.plan) this.logics.project.invalidateCheck();
    this.hideLoading();
  }

  private hideLoading(): void {
    if (this.tip) this.logics.design.displayLoading(false);
  }

  /** Ends the check at the user's wish. Answers that still come have no effect on the plan. */
  cancelVali(): void {
    if (!this.executing) return;
    CVPrompt.show('已取消数据验证！');
    this.stop();
    this.close();
  }

  override commandEnd(): void {
    if (!this.executing) return;
    if (this.target) {
      this.target.validating = false;
      OperationUtil.record(`数据验算结果：${TEXTS[this.target.passValidate]?.log}`, this.target);
    }
    super.commandEnd();
  }

  // --- order options ---

  /** False when they couldn't be loaded, or when the user has to look at them again. */
  private async preOrderOptions(): Promise<boolean> {
    const { logics, project } = this;
    const hosts = project.modules.filter((module) => ownerOf(module));
    const owners = new Set(hosts.map((host) => ownerOf(host)!));
    const loads = [...owners]
      .filter(({ orderOptionsSetted }) => !orderOptionsSetted)
      .map((owner) => new OrderOptionListLoadDataCommand(owner));
    await runLoads(loads);
    // A lost list must not be taken for an empty one: the answers would be gone.
    if (!this.executing || loads.some((load) => !load.success)) return false;
    this.validateOrderOptions(hosts);
    project.needOOValidate = false;
    // Questions that have only come now may have no answer yet.
    if (!project.orderOptionsChanged) return !logics.property.checkOrderOptions(project).length;
    logics.sketch.updateAll();
    CVAlert.show('提示', '下单选项已发生变化，请重新核对一下再进行数据验证！');
    logics.property.showOption();
    return false;
  }

  validateOrderOptions(hosts: readonly Module[]): void {
    const { project } = this;
    for (const host of hosts) {
      // Opening the plan gives it these answers, unless the questions couldn't be loaded then.
      if (!host.orderOptions?.length) OrderOptionUtil.createOptions(ownerOf(host), host);
      const isFirst = host === project.hosts[0];
      const hasChanged = OptionCheckUtil.update(host, ownerOf(host)?.orderOptions ?? [], isFirst);
      if (isFirst && hasChanged) project.orderOptionsChanged = true;
    }
  }

  // --- checks ---

  private async preValidate(): Promise<boolean> {
    const load = new ProjectPreValidateCommand(this.project);
    await runLoads([load]);
    this.isUnlimited = load.limitLoader?.success === false;
    return this.executing && load.success;
  }

  /** Without parts there is nothing to check, to make or to pay. */
  private failEmpty(): void {
    const { logics, project } = this;
    const isPlatform = this.config.runMode === RunMode.CVN;
    const price = new PriceData({ tmpDiscount: project.price?.tmpDiscount ?? 1 }); // an undo may bring the drawing back
    assign(project, { price, budget: new BudgetData(), packa: {}, model: {}, thumbData: null });
    if (isPlatform) project.priceForStore = new PriceData();
    assign(project, { needPackage: false, needCalculate: false, needModel: false });
    logics.project.invalidateBudgetAndPrice(false);
    logics.project.invalidateValidate(false, FAILED);
    if (this.tip) CVPrompt.show(project.empty ? '方案内容为空，数据验证没有通过！' : '数据验证没有通过！');
    this.hideLoading();
  }

  /** Whether the plan can be calculated. */
  private validate(): boolean {
    const { config, logics, project } = this;
    if (config.setting.verifyModuleSn && project === this.plan) sortBales(project);
    project.needValidate = false; // edits made while data was loaded are checked now
    for (const module of project.modules) module.passValidate = UN_CHECKED;
    let hasMoved = false;
    const check = (): boolean => {
      const passes = !this.isOutdated() && !this.hasEmptyAreas() && this.validateProfiles();
      hasMoved = ProfileCheckUtil.updateBaselines(project);
      return passes;
    };
    const passes = OpenPlan.within(project, () => withCoords(project, 'a3d', check));
    if (hasMoved) {
      logics.sketch.updateAll();
      logics.ruler.updateRulers();
    }
    project.passValidate = passes ? PASSED : FAILED;
    return passes;
  }

  private isOutdated(): boolean {
    const check = new ProjectCheckDatasOutdatedOutdated(true);
    check.execute();
    return check.outdated;
  }

  private hasEmptyAreas(): boolean {
    const check = new EmptyAreaCheckCommand();
    check.execute();
    return check.empty;
  }

  private validateProfiles(): boolean {
    const { logics, project } = this;
    const chosen = project.partsOf(PartUtil.SECTIONS).filter((bar) => bar.profileDiy && !bar.profile);
    const bare = ProfileCheckUtil.update(project, (bar) => logics.expression.judgeSection(bar));
    const sapwoods = new ProjectVaildateSapwoodCommand(project);
    sapwoods.execute();
    // Bars without a profile need no edge material, but they would be missing in the cut list.
    for (const { host } of bare) if (host) host.passValidate = FAILED;
    const tell = (part: PartData, reason: string, originate: string, type: NoticeType = 'error'): void =>
      logics.notice.tip(new NoticeData(part, `${reason}！`, type, originate));
    // Names the profiles that the user had chosen and the shop has withdrawn: the customer may have paid for them.
    for (const bar of chosen)
      if (bar.profile) tell(bar, `自选型材已停用，已改为${bar.profile.label}`, '型材', 'warning');
    for (const bar of bare) tell(bar, '没有型材', '型材');
    if (bare.length) return false; // because of them their neighbours lack an edge material, too
    for (const { part, reason } of sapwoods.missing.values()) tell(part, reason, '边材');
    return sapwoods.success;
  }

  // --- outcome ---

  /** Works out sizes, then prices. The user may be asked about prices changed by hand, which takes its time. */
  private async passValidate(): Promise<void> {
    const { config, logics, project } = this;
    logics.pocket.resetFrame();
    if (config.menu.quick) config.menu.quick.enabled = true;
    if (this.tip) logics.design.displayLoading(true);
    this.resumeQuote();
    await runLoads([new ProjectCalculateCommand(project)]);
  }

  /** Leaves only the user's own lines on the price sheets, and keeps the former sheets for when the plan passes. */
  private notPassValidate(): void {
    const { project } = this;
    const { price, priceForStore } = project;
    const isAgreed = price?.modified && price.items.length > 0;
    const former = isAgreed ? sheetsOf(project) : { price: price?.former, priceForStore: priceForStore?.former };
    new ProjectExportPriceCommand(project, true).execute();
    if (project.price === price) return;
    for (const key of SHEETS) if (project[key]) project[key].former = former[key] ?? null;
  }

  /** Brings back the price sheets from before the plan failed. New prices are compared with them, as after any edit. */
  private resumeQuote(): void {
    const { project } = this;
    const hosts = project.ownModules.map(({ id }) => id);
    for (const key of SHEETS) {
      const { former } = project[key] ?? {};
      if (!former) continue;
      project[key] = PriceSumUtil.resume(assign(new PriceData(former), { project }), project[key], hosts);
      project.priceOutdated = true;
    }
  }

  private finishValidate(): void {
    const { config, logics, project } = this;
    project.schemeOutdated = false;
    if (project !== this.plan) return this.hideLoading();
    if (project.passValidate === PASSED) project.passValidate = this.validateLimits();
    if (this.isUnlimited) this.warnOfLimits();
    config.order.rec.check_type = String(project.passValidate);
    const report = project.modules.map(({ bale, passValidate }) => `${bale}${this.validateStr(passValidate)}`);
    if (this.tip && report.length) CVPrompt.show(report.join('\n'));

    if (project.optimized) logics.sketch.updateAll();
    else logics.sketch.updateThumb(project);
    logics.sketch.updateGlassHoles();
    logics.bale.update();
    if (project.passValidate === FAILED) logics.pocket.resetFrame(); // `passValidate` has done it for the others
    logics.sapwood.showSapwoodTips();
    for (const bar of project.partsOf(PartUtil.SECTIONS)) if (!bar.hasProfile) logics.edge.drawProfileTip(bar);
    this.hideLoading();
    logics.project.invalidateValidate(false, -1);
    if (this.isUnlimited) project.needValidate = true; // so that the next check loads the limits again
    logics.project.work.markChecked();
  }

  /** The level of the plan; frames and corner posts are marked with theirs. */
  validateLimits(): number {
    const { logics, project } = this;
    const check = (): number => LimitCheckUtil.checkPlan(project, (notice) => logics.notice.tip(notice));
    return OpenPlan.within(project, () => Memo.within(check));
  }

  /** A plan whose limits couldn't be loaded gets a warning in place of passing. */
  private warnOfLimits(): void {
    const { logics, project } = this;
    for (const one of [project, ...project.modules]) if (one.passValidate === PASSED) one.passValidate = LIMIT_WARING;
    const [first = null] = project.modules;
    logics.notice.tip(new NoticeData(first, '限制数据没有加载成功，请重新进行数据验证！', 'warning', '限制'));
  }

  validateStr(state: number): string {
    return TEXTS[state]?.report ?? '';
  }
}

/** Has the questions that a frame or corner post is ordered with: its series, or the series' corner post. */
function ownerOf(module: Module): OptionOwner | null {
  return isPart(module, PartCode.FRAME) ? module.bom : ((module.scheme as SchemeBomCornerData | null)?.corner ?? null);
}
