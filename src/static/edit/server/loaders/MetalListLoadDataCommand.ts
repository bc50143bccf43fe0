/*
 * Asks for hardware items by ids, by numbers or page by page, all in one query for the `METALS`
 * source; `list` goes to the base class apart from it.
 */
import type { ProfileMetalData } from '@edit/catalog/resources/ProfileMetalData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { METALS, type Wanted } from './materialSources';
import { ALL, type ID } from './requestIDs';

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
