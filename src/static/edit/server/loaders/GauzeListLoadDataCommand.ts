/*
 * Asks for security meshes by their ids by handing the `GAUZES` source to the shared catalog load;
 * the leaf load runs it for gauze sashes.
 */
import type { ProfileGauzeData } from '@edit/catalog/resources/ProfileGauzeData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { GAUZES, type Wanted } from './materialSources';
import type { ID } from './requestIDs';

/** Security meshes, with the profiles of their bars. */
export class GauzeListLoadDataCommand extends CatalogLoadCommand<ProfileGauzeData, Wanted> {
  constructor(ids: Iterable<ID> | null = null) {
    super(GAUZES, { ids });
  }
}
