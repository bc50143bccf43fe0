import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { Scope } from '../requestIDs';
import { FRAMES, type WantedSchemes } from './schemeSources';

/** Designs of outer frames, with their hardware. */
export class FrameListLoadDataCommand extends CatalogLoadCommand<SchemeFrameData, WantedSchemes> {
  /** @param publishType 2 also for withdrawn ones */
  constructor(scope: Scope<ProductData>, publishType = 1) {
    super(FRAMES, { scope, publishType });
  }
}
