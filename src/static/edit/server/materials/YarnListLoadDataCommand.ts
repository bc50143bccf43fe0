/*
 * Hands the ids and catalog numbers of insect screens to the shared catalog load, with YARNS
 * describing the request, records and pictures.
 */
import type { ProfileYarnData } from '@edit/catalog/materials/ProfileYarnData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { ID } from '../requestIDs';
import { type Wanted, YARNS } from './materialSources';

/** Insect screens. */
export class YarnListLoadDataCommand extends CatalogLoadCommand<ProfileYarnData, Wanted> {
  constructor(ids: Iterable<ID> | null = null, numbers = '') {
    super(YARNS, { ids, numbers });
  }
}
