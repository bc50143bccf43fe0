/*
 * Loads mesh records by id through the shared catalog load; the GAUZES source describes the
 * request and the follow-up load of sections not yet there.
 */
import type { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { ID } from '../requestIDs';
import { GAUZES, type Wanted } from './materialSources';

/** Security meshes, with the profiles of their bars. */
export class GauzeListLoadDataCommand extends CatalogLoadCommand<ProfileGauzeData, Wanted> {
  constructor(ids: Iterable<ID> | null = null) {
    super(GAUZES, { ids });
  }
}
