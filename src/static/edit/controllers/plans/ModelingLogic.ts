import { BomUtil } from '@edit/catalog/products/BomUtil';
import type { ModelingData } from '@edit/catalog/products/ModelingData';
import type { ModelingTypeData } from '@edit/catalog/products/ModelingTypeData';
import { BrandType } from '@edit/codes/BrandType';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Failures } from '@edit/framework/messages/Failures';
import { assign } from '@edit/framework/records/assign';
import type { ModelEntry } from '@edit/framework/registries/panels/ModelSavePanel';
import { RunMode } from '@edit/framework/session/RunMode';
import type { Fields } from '@edit/server/http/request';
import { BomListLoadDataCommand } from '@edit/server/products/BomListLoadDataCommand';
import { BomLoadDetailCommand } from '@edit/server/products/BomLoadDetailCommand';
import { ModelingListLoadDataCommand } from '@edit/server/products/ModelingListLoadDataCommand';
import { ModelingTypesLoadDataCommand } from '@edit/server/products/ModelingTypesLoadDataCommand';
import { ModelingViewCountCommand } from '@edit/server/products/ModelingViewCountCommand';
import { runLoads } from '@edit/server/runLoads';
import { LibraryFlow } from '@edit/workflow/library/LibraryFlow';
import { ModelingCreateProjectCommand } from '@edit/workflow/library/ModelingCreateProjectCommand';
import { ModelingDetailCommand } from '@edit/workflow/library/ModelingDetailCommand';
import { ModelSaveModelingCommand } from '@edit/workflow/publishing/ModelSaveModelingCommand';
import { SeriesChoice } from './SeriesChoice';

const PAGE = 12;
/** Partitions of a model that has more than can be told apart. */
const MORE = 99;

/** The window library, from which new plans start. */
export class ModelingLogic extends SeriesChoice {
  /** A `LibraryFlow`. */
  private fromType: number = LibraryFlow.START;
  private clearOrder = false;
  /** The models are shown, not only the tree. */
  private isWhole = false;
  /** Of the models; only the last one counts. */
  private load: ModelingListLoadDataCommand | null = null;
  /** A model is on its way to the detail view. */
  private isShowing = false;

  /** @param clearOrder whether a plan that is then started leaves the open order */
  displayView(visible: boolean, fromType: number = LibraryFlow.START, clearOrder = true): void {
    const { modeling: panel } = this.views;
    this.logics.design.displayView(panel, visible);
    this.isWhole = visible;
    this.resetModels();
    if (!visible) return;
    this.setFlowState(fromType, clearOrder);
    panel?.changeState('modeling');
    if (this.config.modeling.types.length <= 1)
      void runLoads([new ModelingTypesLoadDataCommand()]).then(() => panel?.updateTree());
    this.offerChoice();
  }

  /** Clears the models, since the library and the catalog beside the canvas list different ones. */
  private resetModels(): void {
    const { modeling } = this.config;
    const all = { split: 0, type1: null, type2: modeling.emptyTypeLevel2, type3: null };
    assign(modeling, { ...all, list: [], page: 1 });
  }

  /** For a plan that is started without showing the library. */
  setFlowState(fromType: number, clearOrder: boolean): void {
    this.fromType = fromType;
    this.clearOrder = clearOrder;
  }

  /**
   * The same panel, to choose a brand, series and product only.
   * @param state what the choice is for: "design" for new parts, "selectShortcut" for the selected frame
   */
  displayBPPanel(visible: boolean, state = 'design'): void {
    const { modeling: panel } = this.views;
    this.logics.design.displayView(panel, visible);
    this.isWhole = false;
    if (!visible) return this.settle();
    panel?.changeState(state);
    this.offerChoice();
  }

  /** There is nothing to go back to: leaving the library leaves the editor. */
  get isStart(): boolean {
    if (this.plan && !this.plan.empty) return false;
    return this.fromType === LibraryFlow.START || this.fromType === LibraryFlow.PLATFORM;
  }

  /** Leaves the library to where it was opened from. */
  close(): void {
    const { fromType, logics } = this;
    this.displayView(false);
    if (fromType === LibraryFlow.GUIDE) return logics.guild.displayView(true);
    if (fromType === LibraryFlow.ORDER) this.views.orderMain?.restoreRec();
    this.settle();
  }

  /** Goes on with the chosen product, or with the former one when that can't be drawn with. */
  private settle(): void {
    if (!this.config.product.data) return this.goBack();
    const series = this.config.bom.data;
    this.showCatalog();
    this.logics.design.switchMode('editor');
    runLoads(series ? [new BomLoadDetailCommand(series)] : [])
      .then(() => {
        if (this.config.bom.data !== series) return; // another plan or product came meanwhile
        if (BomUtil.checkBomMaterials(series)) this.checkBSPSelect();
        else this.goBack();
      })
      .catch((error: unknown) => Failures.report(error));
  }

  private goBack(): void {
    this.restoreSelect();
    this.showCatalog();
  }

  /** The catalog beside the canvas lists what there is for the product. */
  private showCatalog(): void {
    this.resetModels();
    this.logics.navigator.switchTab();
  }

  // --- models ---

  /** @param split partitions; 0 for any number, 99 for more than 12 */
  chooseSplit(split: number): void {
    this.config.modeling.split = split;
    this.updateModelingList();
  }

  /** Filters by a category of the second or third level. */
  chooseType(type: ModelingTypeData): void {
    const { modeling } = this.config;
    const isDeeper = type.level === 3;
    modeling.type2 = isDeeper ? type.parent : type;
    modeling.type3 = isDeeper ? type : null;
    modeling.type1 = modeling.type2?.parent ?? null;
    this.updateModelingList();
  }

  /** Shows the models from the first page on. */
  updateModelingList(): void {
    this.goto(1);
  }

  /** Adds a page of models to those that are shown; the first one replaces them. */
  goto(page: number): void {
    const { modeling: panel } = this.views;
    const { modeling } = this.config;
    if (!panel || !this.isWhole) return;
    const load = (this.load = new ModelingListLoadDataCommand(this.wanted(page)));
    panel.setLoading(page);
    void runLoads([load]).then(() => {
      if (this.load !== load) return;
      if (load.success) panel.setModels([...modeling.list], page, modeling.count);
      else panel.setFailure('网络错误');
    });
  }

  /** The models are always the channel's, whatever brands are shown. */
  private wanted(currentPage: number): Fields {
    const filter = ModelingListLoadDataCommand.filter(this.config);
    return { ...filter, pageSize: PAGE, currentPage, run_mode: RunMode.ERP, type: BrandType.CHANNEL };
  }

  /** Shows a model in 3D, once the series of its brand are there. A second press on the way doesn't count. */
  async showDetail(model: ModelingData): Promise<void> {
    if (this.isShowing) return;
    this.isShowing = true;
    try {
      const { brand } = model;
      if (brand && !brand.channelSetted) await runLoads([new BomListLoadDataCommand(brand, BrandType.CHANNEL)]);
      this.execute(new ModelingDetailCommand(model));
    } finally {
      this.isShowing = false;
    }
  }

  /** Starts a plan with a model, or an empty one for the chosen product. */
  create(model: ModelingData | null = null): void {
    const { modeling } = this.config;
    modeling.data = model ?? modeling.empty;
    if (model) this.execute(new ModelingViewCountCommand(model), false);
    this.execute(new ModelingCreateProjectCommand(modeling.data, this.fromType, this.clearOrder));
  }

  /**
   * Asks what the plan shall be called as a model of the library.
   * @param entry the answer, when the panel is left with one
   */
  displaySave(visible: boolean, entry: ModelEntry | null = null): void {
    const { modelingSave: panel } = this.views;
    const { plan } = this;
    if (entry && !entry.label) return void CVPrompt.show('请输入名称！');
    if (entry && !entry.type) return void CVPrompt.show('请选择分类！');
    this.logics.design.displayView(panel, visible);
    if (visible) this.initSavePanel().catch((error: unknown) => Failures.report(error));
    else if (entry && plan) this.execute(new ModelSaveModelingCommand(plan, entry.label, entry.type!, entry.split));
  }

  /** An edited model keeps what it is called. */
  private async initSavePanel(): Promise<void> {
    const { modeling } = this.config;
    const { plan } = this;
    if (!plan) return;
    if (modeling.types.length <= 1) await runLoads([new ModelingTypesLoadDataCommand()]);
    if (!plan.thumbData) await this.logics.sketch.updateThumb(plan, true);
    const { data, splitsSave } = modeling;
    const isNew = !data || data.id === modeling.empty.id;
    const entry = isNew
      ? { label: '', split: '1', type: null }
      : { label: data.label, split: data.split === MORE ? '更多' : String(data.split), type: data.type };
    this.views.modelingSave?.setData(entry, modeling.typesSave ?? [], splitsSave, String(plan.thumbData ?? ''));
  }
}
