/*
 * Loads hardware packs by id or catalog number through the shared catalog load; METAL_PACKS then
 * asks for their items that still have to be loaded.
 */
import type { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { ID } from '../requestIDs';
import { METAL_PACKS, type Wanted } from './materialSources';

/** Hardware packs, with the items in them. */
export class MetalPackListLoadDataCommand extends CatalogLoadCommand<ProfileMetalPackData, Wanted> {
  constructor(ids: Iterable<ID> | null = null, numbers = '') {
    super(METAL_PACKS, { ids, numbers });
  }
}
