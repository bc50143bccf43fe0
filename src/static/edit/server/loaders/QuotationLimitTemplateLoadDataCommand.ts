/*
 * Loads the limits of one template through the shared `LIMITS` source; the plan-wide load creates
 * one such command for each template that lacks them.
 */
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { QuotationLimitData } from '@edit/quotation/QuotationLimitData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { LIMITS } from './quotationSources';

/** Limits of a template. */
export class QuotationLimitTemplateLoadDataCommand extends CatalogLoadCommand<QuotationLimitData, TemplatePartData> {
  constructor(template: TemplatePartData) {
    super(LIMITS, template);
  }
}
