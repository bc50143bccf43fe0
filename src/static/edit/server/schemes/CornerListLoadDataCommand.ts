import type { BomData } from '@edit/catalog/products/BomData';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { CORNERS, type WantedCorners } from './schemeSources';

/** Corner posts of a series, with their order options and profiles. */
export class CornerListLoadDataCommand extends CatalogLoadCommand<SchemeBomCornerData, WantedCorners> {
  /** @param useType 3 also for those that aren't in use */
  constructor(series: BomData, useType = 2) {
    super(CORNERS, { series, useType });
  }
}
