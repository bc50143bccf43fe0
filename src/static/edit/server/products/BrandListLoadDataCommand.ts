import type { BrandData } from '@edit/catalog/products/BrandData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { BRANDS } from './seriesSources';

/** Brands of one kind of list. */
export class BrandListLoadDataCommand extends CatalogLoadCommand<BrandData, { readonly type: string }> {
  /** @param type a BrandType */
  constructor(type: string) {
    super(BRANDS, { type });
  }

  override processExecute(): void | Promise<void> {
    if (this.config.store.data) this.logics.design.changeLoadingContent('加载品牌数据...');
    return super.processExecute();
  }
}
