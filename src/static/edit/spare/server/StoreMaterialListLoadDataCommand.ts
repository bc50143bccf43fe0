import type { MaterialData } from '@edit/catalog/materials/MaterialData';
import type { Reply } from '@edit/server/http/Reply';
import { STORE_MATERIALS } from '@edit/server/materials/materialSources';
import { CatalogLoadCommand } from '@edit/server/products/CatalogLoadCommand';

/** All colours of the store. Their pictures come later. */
export class StoreMaterialListLoadDataCommand extends CatalogLoadCommand<MaterialData, null> {
  constructor() {
    super(STORE_MATERIALS, null);
  }

  override async processResult(reply: Reply): Promise<void> {
    await super.processResult(reply);
    this.logics.property.loadColors('3');
  }
}
