import type { BomData } from '@edit/catalog/products/BomData';
import type { MaterialData } from '@edit/catalog/resources/MaterialData';
import { CatalogLoadCommand, type CatalogSource } from './CatalogLoadCommand';
import { MATERIALS, SERIES_MATERIALS } from './materialSources';
import { isList, type Scope } from './requestIDs';

/** Colours: those of a series, which then starts with its default ones, or those with the ids. */
export class MaterialListLoadDataCommand extends CatalogLoadCommand<MaterialData, Scope<BomData>> {
  constructor(scope: Scope<BomData>) {
    super((isList(scope) ? MATERIALS : SERIES_MATERIALS) as CatalogSource<MaterialData, Scope<BomData>>, scope);
  }
}
