import type { ModelingData } from '@edit/catalog/products/ModelingData';
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { ResourceCode } from '@edit/codes/ResourceCode';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { HolePhotoAddCommand } from '@edit/edits/plan/HolePhotoAddCommand';
import type { Command } from '@edit/framework/commands/Command';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { LoadingDisplayCommand } from '@edit/framework/session/LoadingDisplayCommand';
import { NavigatorListType } from '@edit/framework/session/NavigatorListType';
import { Network } from '@edit/framework/session/Network';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { HolePhotoUploadCommand } from '@edit/server/plans/HolePhotoUploadCommand';
import { BomLoadDetailCommand, isDetailed } from '@edit/server/products/BomLoadDetailCommand';
import { missingDesigns } from '@edit/server/products/missingDesigns';
import { ModelingListLoadDataCommand } from '@edit/server/products/ModelingListLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { LeafListLoadDataCommand } from '@edit/server/schemes/LeafListLoadDataCommand';
import { LibraryFlow } from '@edit/workflow/library/LibraryFlow';
import { NavigatorChangeListCommand } from './NavigatorChangeListCommand';

const { FRAME, ACTIVE, LIBRARY } = NavigatorListType;

/** What the catalog offers to add to a design. */
export type CatalogItem = SchemeFrameData | SchemeStickData | SchemeLeafData | SchemeBomCornerData | ModelingData;

/** Mullions that are placed by moving over an opening: the drawing must stand still then. */
const STRAIGHT_MULLIONS = ['横梃', '竖梃'];

/** The catalog beside the canvas, from which parts are added. */
export class NavigatorLogic extends DWLogic {
  /** The kind of what was chosen last. */
  private partType: string | null = null;
  /** The product whose models are listed. */
  private modelsOf: ProductData | null = null;
  /** Load of the last page of models. */
  private models: ModelingListLoadDataCommand | null = null;
  /** Designs that are being loaded while the user draws. */
  private coming: { readonly product: ProductData; readonly work: Promise<void> } | null = null;

  /** Whether the designs of the product are still being loaded. */
  get isComing(): boolean {
    return this.coming !== null && this.coming.product === this.config.product.data;
  }

  /** Whether models of the window library couldn't be loaded. */
  get lacksModels(): boolean {
    return this.models !== null && this.models.lost && !this.models.executing;
  }

  /**
   * Shows the open tab with what there is now.
   * @param load first loads what it still lacks
   */
  switchTab(_index = 0, load = true): void {
    const { navigator } = this.views;
    if (!navigator) return;
    const { type } = navigator.selectedItem;
    if (load) this.load(type);
    this.execute(new NavigatorChangeListCommand(type));
    const { queue } = this.presenter;
    if (!queue.executing) return navigator.updateData(type);
    const show = (): void => {
      queue.removeEventListener(QueueEvent.QUEUE_END, show);
      this.logics.design.displayLoading(false);
      navigator.updateData(type);
    };
    queue.addEventListener(QueueEvent.QUEUE_END, show);
  }

  private load(type: string): void {
    if (type !== LIBRARY) return this.isComing ? undefined : this.loadProductDetail(this.config.product.data, type);
    const { modeling, product } = this.config;
    this.logics.modeling.checkBSPSelect();
    if (this.modelsOf !== product.data) assign(modeling, { list: [], page: 1 });
    this.modelsOf = product.data;
    if (!modeling.list.length) this.execute((this.models = new ModelingListLoadDataCommand()));
  }

  /** Loads the lists of the open tab anew. */
  updateTap(): void {
    this.config.modeling.list = [];
    this.switchTab();
  }

  /**
   * Loads the product's designs for a tab, each list once.
   * @param queued false lets the user go on; the catalog shows the designs once they have come
   */
  loadProductDetail(product: ProductData | null, type: string = FRAME, queued = true): void {
    const loads = product ? missing(product, type) : [];
    if (!product || !loads.length) return;
    if (!queued) return void this.loadBeside(product, loads);
    for (const step of [new LoadingDisplayCommand(true), ...loads, new LoadingDisplayCommand(false)])
      this.execute(step);
  }

  private async loadBeside(product: ProductData, loads: readonly Command[]): Promise<void> {
    const coming = (this.coming = { product, work: runLoads(loads) });
    await coming.work;
    if (this.coming !== coming) return;
    this.coming = null;
    const { navigator } = this.views;
    navigator?.updateData(navigator.selectedItem.type);
  }

  /** Resolves when the designs of the product are loaded. */
  get offered(): Promise<void> {
    return this.coming?.work ?? Promise.resolve();
  }

  /** Runs when the designs of the product are loaded, and shows the loading view until then. */
  whenOffered(go: () => void): void {
    if (!this.isComing) return go();
    const release = this.logics.design.holdLoading('加载产品数据...');
    void this.offered.then(release).then(this.forPlan(go));
  }

  /** After something was added: nothing is highlighted any more, and nothing waits to be added. */
  clearSelected(): void {
    this.views.navigator?.cleanSelected();
    this.clearAdd();
  }

  /** Starts adding what was clicked in the catalog. */
  navigate(item: CatalogItem): void {
    const { corner, frame, leaf, stick } = this.logics;
    this.clearAdd();
    // In a locked plan nothing is begun: it would be refused only at its end.
    if (item.code !== ResourceCode.MODELING && this.logics.project.refusesEdits()) return this.clearSelected();
    switch (item.code) {
      case ResourceCode.FRAME:
        return frame.addFrame(item as SchemeFrameData);
      case ResourceCode.STICK:
        if (this.views.scaler && STRAIGHT_MULLIONS.includes(item.label)) this.views.scaler.interactable = false;
        return stick.addStick(item as SchemeStickData);
      case ResourceCode.LEAF:
        return leaf.addLeaf(item as SchemeLeafData);
      case ResourceCode.BOM_CORNER:
        return corner.addCorner(item as SchemeBomCornerData);
      case ResourceCode.MODELING:
        return this.openModel(item as ModelingData);
    }
  }

  /** Opens a model in the place of the open plan, whose changes can be saved first. */
  private openModel(model: ModelingData): void {
    const { modeling, project } = this.logics;
    const { recID } = this.config.order;
    const go = (): void => {
      // In an open order the model becomes one more window of it. Else it is for another customer.
      const { placable } = this.config.order;
      modeling.setFlowState(placable ? LibraryFlow.NEW : LibraryFlow.ORDER, placable);
      modeling.create(model);
      if (recID) CVPrompt.show('窗型将新增为子订单');
    };
    project.leave(go, () => this.clearSelected());
  }

  /** Ends whatever the user is about to add. */
  clearAdd(): void {
    this.logics.stick.addCancel();
    this.logics.leaf.addCancel();
  }

  /** @param kind 0 for a free wall, 1 for one beside a frame */
  addWall(kind: number): void {
    if (this.logics.project.refusesEdits()) return this.clearSelected();
    if (kind === 0) {
      this.execute(new WallAddCommand());
      this.clearSelected();
    } else if (this.plan?.frameAdded) this.logics.wallOption.displayView(true);
    else CVPrompt.show('请先添加一个框！');
  }

  /** For a mullion that was clicked twice. */
  addEquipartition(item: CatalogItem): void {
    if (item.code === ResourceCode.STICK && !this.logics.project.refusesEdits())
      this.logics.stick.addEquipartition(item as SchemeStickData);
  }

  /** For a fixed light that was clicked twice. */
  autoFill(item: CatalogItem): void {
    if (item.code === ResourceCode.LEAF && !this.logics.project.refusesEdits())
      this.logics.leaf.addAllLeaf(item as SchemeLeafData);
  }

  /** Loads the next page of the window library. */
  async loadMoreModels(): Promise<void> {
    const { modeling } = this.config;
    const { list } = modeling;
    const shown = [...list];
    modeling.page++;
    const load = (this.models = new ModelingListLoadDataCommand());
    await runLoads([load]);
    if (modeling.list !== list) return; // the models of something else are shown by now
    if (load.success) modeling.list = [...shown, ...modeling.list];
    else modeling.page--;
  }

  /**
   * Adds a photo of the opening to the plan and uploads it. Until it has an address the plan holds the picture itself.
   * @param picture as a data address
   */
  async uploadHolePhoto(picture: string): Promise<void> {
    const { logics, plan, presenter } = this;
    if (!plan || logics.project.refusesEdits()) return;
    const add = new HolePhotoAddCommand(picture);
    this.execute(add);
    const load = new HolePhotoUploadCommand(picture);
    const release = logics.design.holdLoading('上传中', HttpUtils.stopWaiting);
    if (!Network.isLost) await runLoads([load]);
    release();
    if (this.plan !== plan) return; // another plan doesn't get it
    if (load.lost || Network.isLost) return void CVPrompt.show('照片将随方案一起上传'); // the save uploads it
    if (presenter.queue.commandsUndo[0] !== add) return; // taken back meanwhile, or the save will upload it
    presenter.undo();
    if (load.address) this.execute(new HolePhotoAddCommand(load.address));
    CVPrompt.show(load.address ? '上传成功' : '上传失败');
  }

  /** Ends what was begun with another kind of part. */
  navigatorItemSelected(partType: string): void {
    if (this.partType && this.partType !== partType) this.clearSelected();
    this.partType = partType;
  }
}

function missing(product: ProductData, type: string): Command[] {
  const { bom } = product;
  // Its corner posts, and what everything takes that is added: colours and questions.
  const loads: Command[] = bom && !isDetailed(bom) ? [new BomLoadDetailCommand(bom, false)] : [];
  if (type === FRAME) return [...loads, ...missingDesigns(product)];
  if (type === ACTIVE && !product.leafsSetted) loads.push(new LeafListLoadDataCommand(product));
  return loads;
}
