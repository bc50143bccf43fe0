import type { BomData } from '@edit/catalog/products/BomData';
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { Scope } from '../requestIDs';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { PRODUCTS, type WantedProducts } from './seriesSources';

/** Products of a series, or those with the ids. */
export class ProductListLoadDataCommand extends CatalogLoadCommand<ProductData, WantedProducts> {
  /**
   * @param type a BrandType
   * @param publishType 2 also for withdrawn ones
   */
  constructor(scope: Scope<BomData>, type: string, publishType = 1) {
    super(PRODUCTS, { scope, type, publishType });
  }
}
