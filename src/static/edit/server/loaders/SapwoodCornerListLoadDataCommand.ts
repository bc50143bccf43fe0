/*
 * Loads edge materials for corner posts, either of a series or by ids as the scope says, through a
 * source of their own, `CORNER_SAPWOODS`.
 */
import type { BomData } from '@edit/catalog/products/BomData';
import type { SapwoodData } from '@edit/catalog/resources/SapwoodData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { CORNER_SAPWOODS } from './materialSources';
import type { Scope } from './requestIDs';

/** Edge materials of corner posts. */
export class SapwoodCornerListLoadDataCommand extends CatalogLoadCommand<SapwoodData, Scope<BomData>> {
  constructor(scope: Scope<BomData>) {
    super(CORNER_SAPWOODS, scope);
  }
}
