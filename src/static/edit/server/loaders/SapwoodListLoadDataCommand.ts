/*
 * Loads edge materials through the `SAPWOODS` source, for a scope that is passed on unchanged;
 * those of corner posts have a command of their own.
 */
import type { BomData } from '@edit/catalog/products/BomData';
import type { SapwoodData } from '@edit/catalog/resources/SapwoodData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { SAPWOODS } from './materialSources';
import type { Scope } from './requestIDs';

/** Edge materials of frames, sashes and transfer frames. */
export class SapwoodListLoadDataCommand extends CatalogLoadCommand<SapwoodData, Scope<BomData>> {
  constructor(scope: Scope<BomData>) {
    super(SAPWOODS, scope);
  }
}
