/*
 * Loads the budget formulas of one template. Its source is made for that template by
 * `budgetSource`, where limits and prices share one constant source for all templates.
 */
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { QuotationBudgetData } from '@edit/quotation/QuotationBudgetData';
import { CatalogLoadCommand } from './CatalogLoadCommand';
import { budgetSource } from './quotationSources';

/** Budget formulas of a template. */
export class QuotationBudgetTemplateLoadDataCommand extends CatalogLoadCommand<QuotationBudgetData, TemplatePartData> {
  constructor(template: TemplatePartData) {
    super(budgetSource(template), template);
  }
}
