/*
 * Loads hardware records by id or catalog number through the shared catalog load with the METALS
 * source, whose fields come out null when neither is given.
 */
import type { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { ALL, type ID } from '../requestIDs';
import { METALS, type Wanted } from './materialSources';

/** Hardware items. */
export class MetalListLoadDataCommand extends CatalogLoadCommand<ProfileMetalData, Wanted> {
  constructor(
    list: ProfileMetalData[] | null = null,
    ids: Iterable<ID> | null = null,
    page = 1,
    pageSize = ALL,
    numbers = '',
  ) {
    super(METALS, { ids, page, pageSize, numbers }, list);
  }
}
