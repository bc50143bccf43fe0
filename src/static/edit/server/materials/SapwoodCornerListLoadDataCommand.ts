/*
 * Loads edge materials through the shared catalog load with CORNER_SAPWOODS, which also stores the
 * result as cornerSapwoods when the scope is a series.
 */
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { BomData } from '@edit/catalog/products/BomData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { Scope } from '../requestIDs';
import { CORNER_SAPWOODS } from './materialSources';

/** Edge materials of corner posts. */
export class SapwoodCornerListLoadDataCommand extends CatalogLoadCommand<SapwoodData, Scope<BomData>> {
  constructor(scope: Scope<BomData>) {
    super(CORNER_SAPWOODS, scope);
  }
}
