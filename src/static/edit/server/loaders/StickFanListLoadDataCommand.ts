/*
 * Loads the mullion designs of one series, which is itself the whole query, through the
 * `STICK_FANS` source and the shared catalog load.
 */
import type { BomData } from '@edit/catalog/products/BomData';
import type { SchemeStickFanData } from '@edit/catalog/resources/SchemeStickFanData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { STICK_FANS } from './schemeSources';

/** Designs of mullions inside sashes. */
export class StickFanListLoadDataCommand extends CatalogLoadCommand<SchemeStickFanData, BomData> {
  constructor(series: BomData) {
    super(STICK_FANS, series);
  }
}
