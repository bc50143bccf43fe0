/*
 * Ties one template to the shared LIMITS source; the template is both what the request fields are
 * read from and where the limits are stored.
 */
import type { QuotationLimitData } from '@edit/catalog/quotation/QuotationLimitData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { LIMITS } from './quotationSources';

/** Limits of a template. */
export class QuotationLimitTemplateLoadDataCommand extends CatalogLoadCommand<QuotationLimitData, TemplatePartData> {
  constructor(template: TemplatePartData) {
    super(LIMITS, template);
  }
}
