import type { PackData } from '@edit/catalog/business/PackData';
import type { BomData } from '@edit/catalog/products/BomData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { CORNER_PACKS } from './seriesSources';

/** How the corner posts of a series are packed. */
export class PackCornerListLoadDataCommand extends CatalogLoadCommand<PackData, BomData> {
  constructor(series: BomData) {
    super(CORNER_PACKS, series);
  }
}
