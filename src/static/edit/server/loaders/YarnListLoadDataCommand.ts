/*
 * Loads insect screen records by handing the YARNS source, the ids and the catalog numbers to the
 * shared catalog load, adding no steps.
 */
import type { ProfileYarnData } from '@edit/catalog/resources/ProfileYarnData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { type Wanted, YARNS } from './materialSources';
import type { ID } from './requestIDs';

/** Insect screens. */
export class YarnListLoadDataCommand extends CatalogLoadCommand<ProfileYarnData, Wanted> {
  constructor(ids: Iterable<ID> | null = null, numbers = '') {
    super(YARNS, { ids, numbers });
  }
}
