/*
 * Loads edge materials through the shared catalog load with SAPWOODS, which also stores the result
 * as sapwoods when the scope is a series.
 */
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import type { BomData } from '@edit/catalog/products/BomData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { Scope } from '../requestIDs';
import { SAPWOODS } from './materialSources';

/** Edge materials of frames, sashes and transfer frames. */
export class SapwoodListLoadDataCommand extends CatalogLoadCommand<SapwoodData, Scope<BomData>> {
  constructor(scope: Scope<BomData>) {
    super(SAPWOODS, scope);
  }
}
