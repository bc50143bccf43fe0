import { CasingUtil } from '@edit/calculation/follow/CasingUtil';
import { ColorData } from '@edit/catalog/materials/ColorData';
import { ModelingData } from '@edit/catalog/products/ModelingData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { PlanType } from '@edit/codes/PlanType';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { PriceData } from '@edit/document/plan/PriceData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { KeptSheets } from '@edit/document/plan/sheetsOf';
import { Refresh } from '@edit/framework/commands/Refresh';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { Failures } from '@edit/framework/messages/Failures';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { DealerListLoadDataCommand } from '@edit/server/business/DealerListLoadDataCommand';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { errorOf, type Reply } from '@edit/server/http/Reply';
import { START_QUESTIONS } from '@edit/server/http/START_QUESTIONS';
import { MaterialLoadBitmapCommand } from '@edit/server/materials/MaterialLoadBitmapCommand';
import { runLoads } from '@edit/server/runLoads';
import { designOfModel } from '../library/designOfModel';
import { LibraryFlow } from '../library/LibraryFlow';
import { compareLine } from '../orders/compareLine';
import { tellCopies } from '../orders/copies';
import { customerOf, keepPeople, takeCustomer } from '../people';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { PlanSurroundings } from './PlanSurroundings';
import { ProjectParseCommand } from './ProjectParseCommand';
import { takeStoredDealer } from './takeStoredDealer';

/** Where the server writes "0" for none. */
const OPTIONAL = ['order_id', 'order_state', 'yun3d_id'];

export interface OpenOptions {
  /** It was only just saved: its order options needn't be checked again. */
  readonly saveAs?: boolean;
  /** Also takes over customer and dealer, and the order that the plan belongs to. */
  readonly loadOrder?: boolean;
  /** The plan's record, if it was just loaded. */
  readonly record?: JsonMap;
}

/**
 * Opens a stored plan, or a model of the window library as a plan of its own. Whatever fails on the way, the user is told
 * and gets a new plan: never half of one, which the next save would store in place of the whole.
 */
export class ProjectOpenCommand extends LoadDataCommand {
  /** The plan that is built; it is the open one from the start. */
  data: ProjectData | null = null;
  private readonly projectID: string;
  private readonly modeling: ModelingData | null;
  opened = false;
  private resetOrder = false;
  /** Ends the loading view. */
  private release: (() => void) | null = null;
  private readonly saveAs: boolean;
  private readonly loadOrder: boolean;
  private readonly record: JsonMap | undefined;

  /** @param plan the id of a stored plan, or a model with its plan loaded */
  constructor(plan: string | ModelingData, { saveAs = false, loadOrder = true, record }: OpenOptions = {}) {
    super({ revokable: false });
    this.saveAs = saveAs;
    this.loadOrder = loadOrder;
    this.record = record;
    this.modeling = plan instanceof ModelingData ? plan : null;
    this.projectID = typeof plan === 'string' ? plan : '';
  }

  override processExecute(): void | Promise<void> {
    this.begin(this.projectID);
    if (this.modeling) return this.openModel(this.modeling);
    if (this.record) return this.processResult({ datas: this.record });
    this.ask();
  }

  override askEarly(): void {
    if (this.projectID && !this.config.order.intentionID) super.askEarly();
  }

  protected override ask(): void {
    this.processLoad(...START_QUESTIONS.plan(this.config, this.config.project.planType, this.projectID));
  }

  protected begin(id = ''): void {
    const { config, logics } = this;
    const plan = (this.data = config.project.data = new ProjectData({ id }));
    logics.notice.clear();
    plan.detailSetted = true;
    logics.design.switchMode('editor');
    this.release = logics.design.holdLoading('正在打开方案...');
  }

  private async openModel({ id, json }: ModelingData): Promise<void> {
    if (!json) return this.refuse('提示', `方案数据为空！ID:${id}`);
    this.data!.needSave = true;
    this.data!.planType = PlanType.ALONE;
    await this.resolve(designOfModel(json), { fromModeling: true });
  }

  override async processResult(reply: Reply): Promise<void> {
    const { jsondata, ...record } = parseMap(reply.datas) ?? {};
    const design = parseMap(jsondata);
    if (!design) return this.refuse('403', '方案数据无效！');
    for (const key of OPTIONAL) if (String(record[key]) === '0') delete record[key];
    this.takeRecord(record);
    await this.resolve(design);
    if (!this.opened) return;
    keepPeople();
    this.parseColors(String(record.color_id ?? ''));
    tellCopies(this.data!);
    const { rec } = this.config.order;
    if (!rec.plan_id || rec.plan_id !== this.data!.id) return;
    this.data!.takeLine(rec);
    compareLine(record);
  }

  /** The plan was deleted, or this user may not see it. */
  override processError(reply: Reply): void {
    const { config, logics } = this;
    const goOn = (): void => {
      // A page that was opened with the address of a plan has no product yet.
      if (!config.product.data) logics.modeling.displayView(true, LibraryFlow.START, true);
    };
    CVAlert.show('提示', errorOf(reply), null, { label: '确定', callback: goOn });
  }

  override processFault(): void {
    const { presenter, projectID } = this;
    const again = (): void => {
      presenter.execute(new ProjectCloseCommand(false));
      presenter.execute(new ProjectOpenCommand(projectID));
    };
    const text = '方案打开失败，不能加载方案数据，服务器无法连接！';
    const home = { label: '确定', callback: () => HttpUtils.returnToHome() };
    CVAlert.show('301', text, null, { label: '重试', callback: again }, home);
  }

  override processParse(): void {
    this.processFault();
  }

  override processEmpty(): void {
    this.processFault();
  }

  private refuse(title: string, reason: string): void {
    const { modeling } = this.logics;
    const library = { label: '确定', callback: () => modeling.displayView(true, LibraryFlow.START, true) };
    CVAlert.show(title, reason, null, library);
  }

  /** Also after a refusal or a fault. */
  override commandEnd(): void {
    if (!this.executing) return;
    const { customer, project } = this.logics;
    this.release?.();
    if (!this.opened) {
      if (this.loadOrder && !this.config.order.orderID) customer.clear(); // it was this plan's
      project.create(null, this.resetOrder);
    }
    super.commandEnd();
  }

  // --- what the server says about the plan ---

  protected takeRecord(record: JsonMap): void {
    const { config, loadOrder, logics } = this;
    const { dealer, project, runMode, yun } = config;
    const plan = this.data!;
    const platform = runMode === RunMode.CVN;
    plan.parse(record);
    if (platform && !yun.isMine) {
      plan.id = ''; // a save makes a copy
      logics.project.invalidateSave();
    }
    if (platform || project.planType !== RunMode.CVN) project.printable = plan.id !== '';
    if (!loadOrder) return;
    takeCustomer({ ...customerOf(record), edit_time: String(record.edit_time ?? '') }); // as old as the plan
    if (platform || dealer.loaded) return takeStoredDealer(record);
    dealer.undecided = true;
    runLoads([new DealerListLoadDataCommand()])
      .then(() => config.project.data === plan && dealer.undecided && takeStoredDealer(record))
      .catch((error: unknown) => Failures.report(error));
  }

  /** Makes the plan's colours the default for new parts of the series. */
  private parseColors(ids: string): void {
    const { data: bom } = this.config.bom;
    const [aID, bID = bom?.multicolor ? aID : undefined, ...more] = ids.split(',');
    if (!aID || !bom || more.length) return;
    const { a, b } = (bom.defaultColor = new ColorData({ aID, bID }));
    for (const load of MaterialLoadBitmapCommand.forMissing([a, b])) load.execute();
  }

  // --- the plan file ---

  /**
   * @param options.fromModeling it comes from the window library
   * @param options.isStored the server has this file; false for one that was kept on this device
   */
  protected async resolve(file: JsonMap, { fromModeling = false, isStored = true } = {}): Promise<void> {
    const { loadOrder, logics, saveAs } = this;
    const plan = this.data!;
    const { orderOptions, priceSheets, resources, ...design } = file;
    // The server has the version beside the file. Models and kept plans have it in their summary only.
    if (plan.version === '0') design.version ??= parseMap(design.info)?.version;
    // Models and kept plans also have the answers to the order options in their file.
    if (orderOptions) plan.orderOptions = DataUtil.resolveArr(null, orderOptions as JsonMap[], OrderOptionData) ?? [];
    const surroundings = parseMap(resources) ?? {};
    const findings = [...logics.notice.collect(() => plan.parse(design, false))];
    this.takeSheets(parseMap(priceSheets));
    this.takeRemark(design.plan_remark);
    const { currHost } = plan;
    const sillHeight = isPart(currHost, PartCode.FRAME) ? currHost.sillHeight : 0;
    if (sillHeight > 0 && !plan.sillHeight) plan.sillHeight = sillHeight;
    const around = new PlanSurroundings(plan, surroundings);
    findings.push(...logics.notice.collect(() => Refresh.collect(() => around.read(isStored))));
    plan.needOOValidate = !saveAs;

    const parse = new ProjectParseCommand(plan, surroundings, { loadOrder, modeling: fromModeling, isStored });
    await runLoads([parse]);
    if (parse.lost) this.processFault();
    this.opened = parse.opened;
    this.resetOrder = parse.inOrder;
    if (this.opened) Refresh.collect(() => this.finish(plan));
    for (const notice of findings) logics.notice.tip(notice);
  }

  /** Takes over the price sheets of a kept plan. */
  private takeSheets(sheets: KeptSheets | null): void {
    const plan = this.data!;
    if (!sheets?.price) return;
    plan.price = new PriceData(sheets.price);
    if (sheets.priceForStore) plan.priceForStore = new PriceData(sheets.priceForStore);
    plan.needPrice = plan.priceOutdated = Boolean(sheets.isOutdated);
  }

  /** Takes over the remark of a plan without an order, for the order that it will be placed in. */
  private takeRemark(remark: unknown): void {
    const { orderID, recID } = this.data!;
    if (remark && !orderID && !recID) this.config.order.rec.remark = String(remark);
  }

  /** Shows the plan in the rest of the editor. */
  private finish(plan: ProjectData): void {
    const { design, hangingFeet, navigator, project, sketch } = this.logics;
    navigator.switchTab();
    design.clearQueue();
    sketch.parseData();
    const { mainFrame, mainCorner } = plan;
    if (mainFrame || mainCorner) ProjectUtil.calculateSize(plan);
    if (mainFrame) {
      this.takeCasing(mainFrame);
      hangingFeet.update();
    }
    sketch.fitView();
    if (this.projectID) project.work.beginStored();
  }

  private takeCasing(frame: PartFrameData): void {
    const { pocket, project } = this.logics;
    if (!PartUtil.inHost(frame)) return pocket.update();
    const casing = OrderOptionUtil.createBordure(frame, frame.bordure);
    // While the series' questions aren't loaded no casing is found: the stored one stays.
    if (casing || frame.bom?.orderOptionsSetted) pocket.bordure = casing;
    // A plan that was made from another line of an order has the casing's answers only: a check counts its plates anew.
    const isCounted = casing?.frameOccupy || casing?.wrappingPosition;
    if (CasingUtil.isWrapped(casing) && !isCounted) project.invalidateValidate();
    pocket.update();
  }
}
