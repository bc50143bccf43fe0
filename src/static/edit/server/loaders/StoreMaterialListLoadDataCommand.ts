/*
 * Loads all colours of the store without any filter, then has the property logic load colours in
 * its turn.
 */
import type { MaterialData } from '@edit/catalog/resources/MaterialData';
import type { Reply } from '../http/Reply';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { STORE_MATERIALS } from './materialSources';

/** All colours of the store. Their pictures come later. */
export class StoreMaterialListLoadDataCommand extends CatalogLoadCommand<MaterialData, null> {
  constructor() {
    super(STORE_MATERIALS, null);
  }

  override async processResult(reply: Reply): Promise<void> {
    await super.processResult(reply);
    // Comes after the awaited base call, so it isn't reached when handling the reply throws.
    this.logics.property.loadColors('3');
  }
}
