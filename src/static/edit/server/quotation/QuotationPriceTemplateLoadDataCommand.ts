/*
 * Ties one template to the shared PRICES source, which works out the type letter and the ids from
 * that template when its fields are asked for.
 */
import type { QuotationPriceData } from '@edit/catalog/quotation/QuotationPriceData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { PRICES } from './quotationSources';

/** Price items of a template. */
export class QuotationPriceTemplateLoadDataCommand extends CatalogLoadCommand<QuotationPriceData, TemplatePartData> {
  constructor(template: TemplatePartData) {
    super(PRICES, template);
  }
}
