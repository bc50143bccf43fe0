import type { BomData } from '@edit/catalog/products/BomData';
import type { BrandData } from '@edit/catalog/products/BrandData';
import type { Scope } from '../requestIDs';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { SERIES, type WantedSeries } from './seriesSources';

/** Series of a brand, or those with the ids that aren't there yet. */
export class BomListLoadDataCommand extends CatalogLoadCommand<BomData, WantedSeries> {
  /**
   * @param type a BrandType
   * @param options.details also loads what the series with the ids need to be drawn with
   * @param options.posts among that their corner posts
   * @param options.publishType 2 also for withdrawn ones
   */
  constructor(
    scope: Scope<BrandData>,
    type: string,
    {
      details = false,
      posts = true,
      publishType = 1,
      changeLoading = true,
    }: Partial<Omit<WantedSeries, 'scope' | 'type'>> = {},
  ) {
    super(SERIES, { scope, type, details, posts, publishType, changeLoading });
  }
}
