import type { BomData } from '@edit/catalog/products/BomData';
import { BomUtil } from '@edit/catalog/products/BomUtil';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectInfoUtil } from '@edit/document/plan/ProjectInfoUtil';
import { WallData } from '@edit/document/walls/WallData';
import type { Command } from '@edit/framework/commands/Command';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Refresh } from '@edit/framework/commands/Refresh';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { NavigatorListType } from '@edit/framework/session/NavigatorListType';
import { CheckedPlanOutdated } from '@edit/quotation/outdated/CheckedPlanOutdated';
import { ProjectCheckSchemesOutdated } from '@edit/quotation/outdated/ProjectCheckSchemesOutdated';
import { SchemeOnlineUtil } from '@edit/quotation/outdated/SchemeOnlineUtil';
import type { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { markLacking } from '@edit/server/lacking';
import { casingLoads, idsOf, materialLoads, productLoads, schemeLoads } from '@edit/server/plans/planLoads';
import { ProjectRelativeJsonLoadData } from '@edit/server/plans/ProjectRelativeJsonLoadData';
import { runLoads } from '@edit/server/runLoads';
import { LibraryFlow } from '../library/LibraryFlow';
import { OrderLoadDataCommand } from '../orders/OrderLoadDataCommand';
import { completeParts } from './completeParts';
import { MullionLapUtil } from './MullionLapUtil';
import { OpeningFindings } from './OpeningFindings';
import { ProjectCompatCommand } from './ProjectCompatCommand';

/** Loads at once. The browser itself keeps to some six requests. */
const PARALLEL = 12;

/** The brand, series and product that the user works with. */
interface Choice {
  readonly brand: BrandData | null;
  readonly bom: BomData | null;
  readonly product: ProductData | null;
}

interface ParseOptions {
  /** Also the order that the plan belongs to. */
  readonly loadOrder?: boolean;
  /** It comes from the window library: designs changed since are then taken over at once. */
  readonly modeling?: boolean;
  /** The server has the plan like this, and its order knows the result of the check. */
  readonly isStored?: boolean;
}

/**
 * Makes a plan that has just been read one to work on: loads what it refers to, brings it up to date and draws it. That
 * fails when its series or product can't be had.
 */
export class ProjectParseCommand extends DWCommand {
  /** Whether the plan can be worked on, once the command has run. */
  opened = false;
  /** The answers that the plan was ordered with didn't come, and the server may still have them. */
  lost = false;
  private readonly findings = new OpeningFindings();
  /** False after a load has failed: what is missing then says nothing about the catalog. */
  private complete = true;
  private readonly loadOrder: boolean;
  private readonly modeling: boolean;
  private readonly isStored: boolean;

  /**
   * @param project the open plan, with its design read
   * @param resources what its file says beside the design
   */
  constructor(
    readonly project: ProjectData,
    private readonly resources: JsonMap,
    { loadOrder = true, modeling = false, isStored = true }: ParseOptions = {},
  ) {
    super({ sync: false, revokable: false });
    this.loadOrder = loadOrder;
    this.modeling = modeling;
    this.isStored = isStored;
  }

  override async processExecute(): Promise<void> {
    const { config, inOrder, project, resources } = this;
    const order = inOrder ? new OrderLoadDataCommand(project.orderID) : null;
    if (inOrder) config.order.recID = project.recID;
    const options = project.orderOptionURL ? new ProjectRelativeJsonLoadData(project, 'orderOption') : null;
    const assets = [...schemeLoads(project, resources), ...(options ? [options] : [])];
    // The plan names all of these, so that none waits for another.
    await this.load([...(order ? [order] : []), ...productLoads(resources, project.hasCorner), ...assets]);
    // An order that didn't load is still the plan's: a save asks for it again.
    if (order?.lost) config.order.orderID = project.orderID;
    this.lost = options !== null && options.lost && !options.damaged;
    if (this.lost) return; // the next save would store the series' own in their place
    if (assets.length && this.isStored) this.takeState();
    this.takeSheets(options);
    await this.load([...materialLoads(project), ...casingLoads(project)]);
    if (!this.complete) markLacking(project); // what is missing may still exist, and is loaded by the validation
    if (!this.setMain()) return;
    Refresh.collect(() => {
      this.checkSchemesOutdated();
      this.updateView();
    });
    this.opened = true;
    this.findings.tell();
  }

  get inOrder(): boolean {
    const { orderID, recID } = this.project;
    return this.loadOrder && Boolean(orderID && recID);
  }

  // --- loading ---

  /** A load that fails has told the user itself, and the others go on. */
  private async load(loads: readonly (Command & Partial<Pick<LoadDataCommand, 'lost' | 'success'>>)[]): Promise<void> {
    if (loads.length) await runLoads(loads, { limit: PARALLEL });
    // A load may succeed and still lack something else that it needs.
    this.complete &&= loads.every(({ failed, lost, success }) => !failed && !lost && success !== false);
  }

  private takeState(): void {
    const { check_type: state } = this.config.order.rec;
    if (this.inOrder && state) this.project.passValidate = Number(state);
  }

  private takeSheets(options: ProjectRelativeJsonLoadData | null): void {
    const { config, project } = this;
    // The stored price sheet fits the stored plan, also when it is loaded later.
    if (project.priceURL) project.priceOutdated = false;
    if (project.price && config.dealer.data?.storeID) project.needPrice = false;
    // The next save would store the series' own answers in place of the customer's.
    if (options && !options.success) this.findings.doubt('订单选项加载失败，已改用系列的默认选项，请检查后再保存！');
  }

  // --- what the plan is made of ---

  private get frames(): readonly JsonMap[] {
    const { frames } = this.resources;
    return Array.isArray(frames) ? (frames as JsonMap[]).filter((frame) => parseMap(frame)) : [];
  }

  /** Whether every frame still has its brand, series and product. Withdrawn ones are there, but the user is warned. */
  checkBomProductOnline(): boolean {
    for (const { brandID, seriesID, productID } of this.frames) {
      if (!brandID && !seriesID && !productID) continue; // says nothing
      const brand = BrandUtil.retrieveData(brandID as string);
      const bom = BomUtil.retrieveData(seriesID as string);
      const product = ProductUtil.retrieveData(productID as string);
      if (!brand) return this.createNew('提示：', `ID为“${brandID}”的品牌已下线或移至其他渠道！`);
      if (!bom) return this.createNew('提示：', `ID为“${seriesID}”的系列已下线或移至其他渠道，方案不能打开！`);
      if (!bom.ispublish)
        this.findings.doubt(
          `ID为“${bom.id}”，名称为“${bom.label}”的系列已下线或移至其他渠道，继续打开将会导致数据问题，请谨慎操作！`,
        );
      if (!product) return this.createNew('提示：', `ID为“${productID}”的产品已下线，方案不能打开！`);
      if (!product.ispublish)
        this.findings.doubt(
          `ID为“${product.id}”，名称为“${product.label}”的产品已下线，继续打开将会导致数据问题，请谨慎操作！`,
        );
    }
    return true;
  }

  /** Lets the user go on with the product of the plan's main frame; false when there is none. */
  setMain(): boolean {
    if (!this.checkBomProductOnline()) return false;
    const { brand, series, product } = this.resources;
    const main = this.frames.find((frame) => frame.main) ?? {};
    const ids = {
      品牌: main.brandID || idsOf(brand)[0],
      系列: main.seriesID || idsOf(series)[0],
      产品: main.productID || idsOf(product)[0],
    };
    const missing = Object.entries(ids).filter(([, id]) => !id);
    if (missing.length) {
      const names = missing.map(([name]) => name).join();
      return this.createNew('405', `方案数据无效，缺少${names}参数！`);
    }
    const chosen = ProductUtil.retrieveData(ids.产品 as string);
    this.choose({
      brand: BrandUtil.retrieveData(ids.品牌 as string),
      bom: BomUtil.retrieveData(ids.系列 as string),
      product: chosen,
    });
    this.logics.navigator.loadProductDetail(chosen, NavigatorListType.FRAME, false);
    return true;
  }

  private choose({ brand, bom, product }: Choice): void {
    const { config, views } = this;
    config.brand.data = brand;
    config.bom.data = bom;
    config.product.data = product;
    views.navigator?.updateName(product);
    config.yun.takeType(product);
  }

  /** Tells the user why the plan can't be opened. A new one is made without waiting for an answer. */
  private createNew(title: string, reason: string): false {
    const { logics } = this;
    const message = this.complete ? reason : '方案所需的建库数据加载失败，请稍后重新打开！';
    const library = (): void => logics.modeling.displayView(true, LibraryFlow.START, this.inOrder);
    CVAlert.show(title, message, null, { label: '确定并返回', callback: library });
    return false;
  }

  // --- bringing it up to date ---

  checkSchemesOutdated(): void {
    const { complete, modeling, project } = this;
    new ProjectCompatCommand().execute();
    // Designs and materials that haven't come would all count as removed.
    const checks = complete ? [new ProjectCheckSchemesOutdated(modeling), new CheckedPlanOutdated()] : [];
    for (const check of checks) check.execute();
    project.schemeOutdated = checks.some(({ outdated }) => outdated);
    if (!project.schemeOutdated) return;
    this.findings.doubt('建库数据有更新，请点击数据验证并保存！');
  }

  /** Whether the series of some frame now asks other questions than were answered. */
  checkOrderOptionOutdated(): void {
    const { project } = this;
    if (project.schemeOutdated) return;
    project.schemeOutdated = project.frames.some(({ bom, orderOptions }) => {
      const series = BomUtil.retrieveData(bom?.id);
      if (!orderOptions?.length || !series?.orderOptionsSetted) return false;
      const answered = new Set(orderOptions.map(({ templateID }) => templateID));
      const asked = (series.orderOptions ?? []).filter(({ enabled }) => enabled);
      return asked.length !== answered.size || asked.some(({ id }) => !answered.has(id));
    });
    if (project.schemeOutdated) this.findings.doubt('系列下单选项有变化，请点击数据验证并保存！');
  }

  /**
   * Names the designs that the catalog doesn't offer any more. Plans open without it: the comparison with today's designs
   * finds them too, but names none.
   */
  checkSchemesOnline(): boolean {
    const { project, resources } = this;
    const { frame, leaf, stick } = parseMap(resources.scheme) ?? {};
    new ProjectCompatCommand().complateCorners(); // early plans name the designs of their posts in another way
    const findings = [
      ...idsOf(frame).map((id) => SchemeOnlineUtil.describe(SchemeType.FRAME, id)),
      ...idsOf(stick).map((id) => SchemeOnlineUtil.describe(SchemeType.STICK, id)),
      ...idsOf(leaf).map((id) => SchemeOnlineUtil.describe(SchemeType.LEAF, id)),
      ...project.corners.map((corner) => SchemeOnlineUtil.describeCorner(corner)),
    ];
    for (const finding of findings) if (finding) this.findings.doubt(finding);
    this.findings.tell();
    return true;
  }

  /** Compares the designs with the catalog, but not the materials, and draws the plan. */
  loadValidateSoures(): void {
    const { modeling, project } = this;
    const check = new ProjectCheckSchemesOutdated(modeling);
    check.execute();
    project.schemeOutdated = check.outdated;
    if (project.schemeOutdated)
      this.findings.doubt('框梃扇方案数据有更新，需重新验证后再编辑，已有的个性化五金玻纱可能会丢失，需要重新设定！');
    this.updateView();
    this.findings.tell();
  }

  // --- drawing it ---

  updateView(): void {
    const { logics, project } = this;
    const { part, sketch, wall } = logics;
    for (const image of project.images.toArray()) {
      PartUtil.createImageView(image);
      sketch.addImageData(image);
    }
    if (!project.emptyParts) {
      EdgeUtil.updateArcsCenter(this.plan);
      const sticks = project.partsOf(PartCode.STICK);
      for (const stick of sticks) for (const bar of childrenOf(stick, PartUtil.SECTIONS)) MullionLapUtil.rejoin(bar);
      MullionLapUtil.cutAgain(sticks);
      for (const each of project.parts.toArray()) PartUtil.createView(each, false);
      completeParts(project, this.frames, this.modeling);
      this.checkOrderOptionOutdated();
      ProjectInfoUtil.retrieveinfo(project);
      const host = project.hosts[0];
      part.partDisable(project.hosts);
      if (host) this.choose(host);
      for (const each of project.walls.toArray()) wall.addWall(each);
    }
    logics.project.updateDesign();
    this.parseFrameWall();
    this.markStale();
  }

  /** The wall under the frames stays where the user has put it. */
  parseFrameWall(): void {
    const { logics, project, resources } = this;
    const stored = resources.frameWalls;
    if (project.emptyParts || !Array.isArray(stored) || stored.length !== 1 || !parseMap(stored[0])) return;
    project.frameWall = new WallData({ fictitious: true, ...stored[0] });
    logics.wall.addWall(project.frameWall);
    logics.sketch.updateFrameWall(false);
  }

  /** Keeps the plan validated when there are no doubts. Else it has to be validated and saved again. */
  private markStale(): void {
    const { project } = this.logics;
    if (!this.findings.hasDoubts && this.project.hasPassed) return project.invalidateValidate(false, -1);
    project.invalidateValidate();
    project.invalidateSave();
  }
}
