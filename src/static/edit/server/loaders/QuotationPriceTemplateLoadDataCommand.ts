/*
 * Loads the price items of one template through the shared `PRICES` source; the plan-wide load
 * creates one such command for each template that lacks them.
 */
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { QuotationPriceData } from '@edit/quotation/QuotationPriceData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { PRICES } from './quotationSources';

/** Price items of a template. */
export class QuotationPriceTemplateLoadDataCommand extends CatalogLoadCommand<QuotationPriceData, TemplatePartData> {
  constructor(template: TemplatePartData) {
    super(PRICES, template);
  }
}
