import { BrandType } from '@edit/catalog/codes/BrandType';
import type { BomData } from '@edit/catalog/products/BomData';
import { BomUtil } from '@edit/catalog/products/BomUtil';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { ModelingData } from '@edit/catalog/products/ModelingData';
import type { ModelingTypeData } from '@edit/catalog/products/ModelingTypeData';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Failures } from '@edit/framework/messages/Failures';
import type { ModelEntry } from '@edit/framework/registries/panels/ModelSavePanel';
import { RunMode } from '@edit/framework/session/RunMode';
import { BomCollectCommand } from '@edit/server/loaders/BomCollectCommand';
import { BomListLoadDataCommand } from '@edit/server/loaders/BomListLoadDataCommand';
import { BomLoadDetailCommand } from '@edit/server/loaders/BomLoadDetailCommand';
import { BrandBomProductListLoadCommand } from '@edit/server/loaders/BrandBomProductListLoadCommand';
import { ModelingListLoadDataCommand } from '@edit/server/loaders/ModelingListLoadDataCommand';
import { ModelingTypesLoadDataCommand } from '@edit/server/loaders/ModelingTypesLoadDataCommand';
import { ModelingViewCountCommand } from '@edit/server/loaders/ModelingViewCountCommand';
import type { Fields } from '@edit/server/http/request';
import { runLoads } from '@edit/server/loaders/runLoads';
import { kindOf } from '@edit/server/loaders/seriesSources';
import { SeriesViewsLoadCommand } from '@edit/server/loaders/SeriesViewsLoadCommand';
import { ModelingCreateProjectCommand } from '@edit/workflow/ModelingCreateProjectCommand';
import { ModelingDetailCommand } from '@edit/workflow/ModelingDetailCommand';
import { ModelSaveModelingCommand } from '@edit/workflow/publishing/ModelSaveModelingCommand';
import { LibraryFlow } from './LibraryFlow';

const PAGE = 12;
/** Partitions of a model that has more than can be told apart. */
const MORE = 99;
/** Of plans that no product names. */
const DEFAULT_TYPE = '20';
/** Lets the platform choose the goods class. */
const ANY_CLASS = '-999';

/** The window library, from which new plans start, and the choice of brand, series and product. */
export class ModelingLogic extends DWLogic {
  /** A `LibraryFlow`. */
  private fromType: number = LibraryFlow.START;
  private clearOrder = false;
  private lastSelectedProduct: ProductData | null = null;
  /** The models are shown, not only the tree. */
  private isWhole = false;
  /** Of the models; only the last one counts. */
  private load: ModelingListLoadDataCommand | null = null;
  /** A model is on its way to the detail view. */
  private isShowing = false;

  /** @param clearOrder whether a plan that is then started leaves the open order */
  displayView(visible: boolean, fromType: number = LibraryFlow.START, clearOrder = true): void {
    const { modeling: panel } = this.views;
    const { brand, modeling, product } = this.config;
    this.logics.design.displayView(panel, visible);
    if (!visible) return;
    this.setFlowState(fromType, clearOrder);
    this.lastSelectedProduct = product.data;
    this.isWhole = true;
    panel?.changeState('modeling');
    Object.assign(modeling, { split: 0, type1: null, type2: modeling.emptyTypeLevel2, type3: null });
    if (modeling.types.length <= 1) void runLoads([new ModelingTypesLoadDataCommand()]).then(() => panel?.updateTree());
    this.changeBrandList(brand.currentList ? modeling.brandType : BrandType.CHANNEL);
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
    const { brand, modeling, product } = this.config;
    this.logics.design.displayView(panel, visible);
    if (!visible) return product.data ? this.settle() : this.restoreSelect();
    this.lastSelectedProduct = product.data;
    this.isWhole = false;
    panel?.changeState(state);
    this.changeBrandList(brand.currentList ? modeling.brandType : BrandType.CHANNEL);
  }

  /** There was nothing before the library: leaving it leaves the editor. */
  get isStart(): boolean {
    return this.fromType === LibraryFlow.START || this.fromType === LibraryFlow.PLATFORM;
  }

  /** Leaves the library to where it was opened from. */
  close(): void {
    const { fromType, logics } = this;
    if (fromType === LibraryFlow.GUIDE) logics.guild.displayView(true);
    if (fromType === LibraryFlow.NEW)
      if (this.config.product.data) this.settle();
      else this.restoreSelect();
    if (fromType === LibraryFlow.ORDER) this.views.orderMain?.restoreRec();
    this.displayView(false);
  }

  /** The editor goes on with the chosen product, unless its series can't be drawn with. */
  private settle(): void {
    const series = this.config.bom.data;
    this.logics.navigator.switchTab();
    this.logics.design.switchMode('editor');
    runLoads(series ? [new BomLoadDetailCommand(series)] : [])
      .then(() => (BomUtil.checkBomMaterials(series) ? this.checkBSPSelect() : this.restoreSelect()))
      .catch((error: unknown) => Failures.report(error));
  }

  // --- brands, series and products ---

  /** @param type a BrandType: the store's, the channel's or the favourites. Each list is loaded once. */
  changeBrandList(type: string): void {
    const { brand, modeling } = this.config;
    modeling.brandType = type;
    const kind = kindOf(type);
    if (!kind) return;
    const show = (): void => {
      if (modeling.brandType !== type) return; // another list was chosen meanwhile
      brand.currentList = brand[kind.brands];
      for (const each of brand.currentList) each.bomsCurrent = each[kind.boms] ?? [];
      this.search('');
      if (!this.config.product.data) this.chooseFirst(brand.currentList);
      else this.choose();
    };
    if (brand[kind.loaded]) return show();
    this.logics.design.displayLoading(true, '加载品牌数据...');
    runLoads([new BrandBomProductListLoadCommand(type)])
      .finally(() => this.logics.design.displayLoading(false))
      .then(show)
      .catch((error: unknown) => Failures.report(error));
  }

  /** So that a plan can be started at once. */
  private chooseFirst(brands: readonly BrandData[]): void {
    const first = brands[0] && this.productsOf(brands[0].bomsCurrent[0])[0];
    if (first) this.chooseProduct(first);
    else this.choose();
  }

  /** The products of a series in the list that is shown. */
  productsOf(series: BomData | undefined): readonly ProductData[] {
    const kind = kindOf(this.config.modeling.brandType);
    return (kind && series?.[kind.products]) ?? series?.productsCurrent ?? [];
  }

  /** Shows the brands and series whose names have all words of the text; without one, all. */
  search(text = ''): void {
    const words = text.split(/\s+/).filter(Boolean);
    const fits = ({ label }: { label: string }): boolean => words.every((word) => label.includes(word));
    const found = (this.config.brand.currentList ?? []).flatMap((brand) => {
      const series = fits(brand) ? brand.bomsCurrent : brand.bomsCurrent.filter(fits);
      return series.length || fits(brand) ? [{ brand, series }] : [];
    });
    this.views.modeling?.initLoadData(found);
  }

  chooseBrand(brand: BrandData): void {
    const { bom, brand: brands, product } = this.config;
    if (!product.data && !bom.data && brands.data === brand) return;
    product.data = bom.data = null;
    brands.data = brand;
    this.choose();
  }

  chooseBom(series: BomData): void {
    const { bom, brand, product } = this.config;
    if (!product.data && bom.data === series) return;
    product.data = null;
    bom.data = series;
    brand.data = series.brand;
    this.choose();
  }

  chooseProduct(product: ProductData, reload = true): void {
    const { bom, brand, product: products, yun } = this.config;
    this.views.navigator?.updateName(product);
    if (products.data === product) return;
    products.data = product;
    bom.data = product.bom;
    brand.data = product.brand;
    Object.assign(yun, { type_id: product.type || DEFAULT_TYPE, gc_id: ANY_CLASS });
    this.choose(reload);
  }

  private choose(reload = true): void {
    this.checkBSPSelect();
    this.showSeries();
    if (reload) this.updateModelingList();
  }

  /** Marks the chosen brand, series and product in the panel. */
  checkBSPSelect(): void {
    const { bom, brand, modeling, product } = this.config;
    Object.assign(modeling, { brand: brand.data, bom: bom.data, product: product.data });
    this.views.modeling?.updateTree();
  }

  /** Goes back to the product that was chosen before the panel was opened. */
  restoreSelect(): void {
    const { bom, brand, product } = this.config;
    const last = (product.data = this.lastSelectedProduct);
    bom.data = last?.bom ?? null;
    brand.data = last ? last.brand : BrandUtil.retrieveData(brand.brandID);
    this.lastSelectedProduct = null;
    this.views.navigator?.updateName(last);
    this.checkBSPSelect();
  }

  /** Tells of the chosen series, and then shows its pictures. */
  private showSeries(): void {
    const { data: series } = this.config.bom;
    const { modeling: panel } = this.views;
    panel?.displayBom(series, null);
    if (!panel || !series) return;
    const load = new SeriesViewsLoadCommand(series);
    void runLoads([load]).then(() => this.config.bom.data === series && panel.displayBom(series, load.media));
  }

  /** Loads what a series still lacks to be drawn with. */
  download(series = this.config.bom.data): void {
    if (series) this.execute(new BomLoadDetailCommand(series));
  }

  /** Marks a series as a favourite, or asks whether it no longer is one. */
  collectBom(series: BomData): void {
    const send = (type: '1' | '2'): void =>
      void runLoads([new BomCollectCommand(series, type)]).then(() => this.views.modeling?.updateTree());
    if (!series.collected) return send('1');
    const buttons = [
      { label: '确定', callback: () => send('2') },
      { label: '取消', callback: null },
    ];
    CVAlert.show('提示', `是否确定取消收藏【${series.label}】系列`, null, ...buttons);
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

  /** Whatever brands are shown, the library has models of the channel's. */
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
