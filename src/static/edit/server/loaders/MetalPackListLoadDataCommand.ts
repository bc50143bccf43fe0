/*
 * Asks for hardware packs by ids or by numbers through the `METAL_PACKS` source. Both are optional
 * and travel in the same query to the shared catalog load.
 */
import type { ProfileMetalPackData } from '@edit/catalog/resources/ProfileMetalPackData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { METAL_PACKS, type Wanted } from './materialSources';
import type { ID } from './requestIDs';

/** Hardware packs, with the items in them. */
export class MetalPackListLoadDataCommand extends CatalogLoadCommand<ProfileMetalPackData, Wanted> {
  constructor(ids: Iterable<ID> | null = null, numbers = '') {
    super(METAL_PACKS, { ids, numbers });
  }
}
