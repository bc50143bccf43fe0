/*
 * Loads the budget formulas of one template; budgetSource picks path and fields by the template's
 * code, and the same template is the query that receives the records.
 */
import type { QuotationBudgetData } from '@edit/catalog/quotation/QuotationBudgetData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { CatalogLoadCommand } from '../products/CatalogLoadCommand';
import { budgetSource } from './quotationSources';

/** Budget formulas of a template. */
export class QuotationBudgetTemplateLoadDataCommand extends CatalogLoadCommand<QuotationBudgetData, TemplatePartData> {
  constructor(template: TemplatePartData) {
    super(budgetSource(template), template);
  }
}
