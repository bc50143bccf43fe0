import type { BomData } from '@edit/catalog/products/BomData';
import type { BrandData } from '@edit/catalog/products/BrandData';
import { BrandUtil } from '@edit/catalog/products/BrandUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { BrandType } from '@edit/codes/BrandType';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { Failures } from '@edit/framework/messages/Failures';
import { assign } from '@edit/framework/records/assign';
import { BomCollectCommand } from '@edit/server/products/BomCollectCommand';
import { BomLoadDetailCommand } from '@edit/server/products/BomLoadDetailCommand';
import { BrandBomProductListLoadCommand } from '@edit/server/products/BrandBomProductListLoadCommand';
import { kindOf } from '@edit/server/products/seriesSources';
import { SeriesViewsLoadCommand } from '@edit/server/products/SeriesViewsLoadCommand';
import { runLoads } from '@edit/server/runLoads';

/** The brand, series and product that the next frames are made of, chosen in the panel of the window library. */
export abstract class SeriesChoice extends DWLogic {
  /** The choice before the panel was opened. */
  private lastSelectedProduct: ProductData | null = null;

  /** Shows the models that there are for the choice. */
  abstract updateModelingList(): void;

  /** Shows the list of brands that was shown last. */
  protected offerChoice(): void {
    const { brand, modeling, product } = this.config;
    this.lastSelectedProduct = product.data;
    this.changeBrandList(brand.currentList ? modeling.brandType : BrandType.CHANNEL);
  }

  /** @param type a BrandType: the store's, the channel's or the favourites. Each list is loaded once. */
  changeBrandList(type: string): void {
    const { brand, modeling } = this.config;
    modeling.brandType = type;
    const kind = kindOf(type);
    if (!kind) return;
    const show = (): void => {
      if (modeling.brandType !== type) return; // another list was chosen meanwhile
      this.takeList(type);
      this.search('');
      if (!this.config.product.data) this.chooseFirst(brand.currentList!);
      else this.choose();
      if (this.views.modeling && !brand.collectLoaded) void this.markFavourites();
    };
    if (brand[kind.loaded]) return show();
    this.logics.design.displayLoading(true, '加载品牌数据...');
    runLoads([new BrandBomProductListLoadCommand(type)])
      .finally(() => this.logics.design.displayLoading(false))
      .then(show)
      .catch((error: unknown) => Failures.report(error));
  }

  private takeList(type: string): void {
    const { brand } = this.config;
    const { boms, brands } = kindOf(type)!;
    brand.currentList = brand[brands];
    for (const each of brand.currentList) each.bomsCurrent = each[boms] ?? [];
  }

  /** Marks the favourites in the other lists, by loading the list of favourites. */
  private async markFavourites(): Promise<void> {
    await runLoads([new BrandBomProductListLoadCommand(BrandType.COLLECT)], { unasked: true });
    this.takeList(this.config.modeling.brandType); // loading has shown the brands of the favourites
    this.views.modeling?.updateTree();
  }

  /** Chooses a product, so that a plan can be started at once: if listed, the one that the page was opened for. */
  private chooseFirst(brands: readonly BrandData[]): void {
    const { bom, brand, product } = this.config;
    const products = brands.flatMap(({ bomsCurrent }) => bomsCurrent.flatMap((series) => this.productsOf(series)));
    const wanted =
      products.find(({ id }) => id === product.productID) ??
      products.find((each) => each.bom?.id === bom.bomID) ??
      products.find((each) => each.brand?.id === brand.brandID) ??
      products[0];
    if (wanted) this.chooseProduct(wanted);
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
    this.views.modeling?.initLoadData(found, words.length > 0);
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
    yun.takeType(product);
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
    assign(modeling, { brand: brand.data, bom: bom.data, product: product.data });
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

  /** Shows the chosen series, and its pictures when they are loaded. */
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
}
