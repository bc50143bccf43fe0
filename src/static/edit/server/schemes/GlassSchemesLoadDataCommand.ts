/*
 * Loads glass make-ups by their ids; LeafListLoadDataCommand creates it for glass that its sashes
 * lack and hands on its own loadOption.
 */
import type { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { GLASS_SCHEMES, type WantedMakeUps } from '../materials/materialSources';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import type { ID } from '../requestIDs';

/** Glass make-ups, with their panes and technics. */
export class GlassSchemesLoadDataCommand extends CatalogLoadCommand<SchemeGlassData, WantedMakeUps> {
  constructor(ids: Iterable<ID>, loadOption = false) {
    super(GLASS_SCHEMES, { ids, loadOption });
  }
}
