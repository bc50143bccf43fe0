/*
 * Binds the generic catalog load to the STICK_FANS source with one series as the query, which
 * supplies the request id and receives the published designs.
 */
import type { BomData } from '@edit/catalog/products/BomData';
import type { SchemeStickFanData } from '@edit/catalog/schemes/SchemeStickFanData';
import { CatalogLoadCommand } from '@edit/server/products/CatalogLoadCommand';
import { STICK_FANS } from '@edit/server/schemes/schemeSources';

/** Designs of mullions inside sashes. */
export class StickFanListLoadDataCommand extends CatalogLoadCommand<SchemeStickFanData, BomData> {
  constructor(series: BomData) {
    super(STICK_FANS, series);
  }
}
