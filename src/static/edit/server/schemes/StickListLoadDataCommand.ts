/*
 * Binds the generic catalog load to the STICKS source. Scope and publish type travel together as
 * one query, from which the source takes the request fields and the product to fill.
 */
import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { Scope } from '../requestIDs';
import { STICKS, type WantedSchemes } from './schemeSources';

/** Designs of mullions. */
export class StickListLoadDataCommand extends CatalogLoadCommand<SchemeStickData, WantedSchemes> {
  /** @param publishType 2 also for withdrawn ones */
  constructor(scope: Scope<ProductData>, publishType = 1) {
    super(STICKS, { scope, publishType });
  }
}
