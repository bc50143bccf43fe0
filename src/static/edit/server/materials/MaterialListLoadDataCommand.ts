import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { BomData } from '@edit/catalog/products/BomData';
import { CatalogLoadCommand, type CatalogSource } from '../products/CatalogLoadCommand';
import { isList, type Scope } from '../requestIDs';
import { MATERIALS, SERIES_MATERIALS } from './materialSources';

/** Colours: those of a series, which then starts with its default ones, or those with the ids. */
export class MaterialListLoadDataCommand extends CatalogLoadCommand<MaterialData, Scope<BomData>> {
  constructor(scope: Scope<BomData>) {
    super((isList(scope) ? MATERIALS : SERIES_MATERIALS) as CatalogSource<MaterialData, Scope<BomData>>, scope);
  }
}
