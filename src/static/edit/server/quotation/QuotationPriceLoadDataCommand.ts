import { PartCode } from '@edit/codes/PartCode';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { PlanTemplatesLoadCommand } from '../plans/PlanTemplatesLoadCommand';
import { templatesOf } from '../plans/templatesOf';
import { QuotationPriceTemplateLoadDataCommand } from './QuotationPriceTemplateLoadDataCommand';

const PRICED = [PartCode.FRAME, PartCode.LEAF, PartCode.FAN, PartCode.CORNER];

/** The price items that the parts of a plan need, as far as they aren't there yet. */
export class QuotationPriceLoadDataCommand extends PlanTemplatesLoadCommand {
  protected override createLoads(): LoadDataCommand[] {
    const templates = templatesOf(this.target, PRICED).filter((template) => !template.quotationPricesSetted);
    return templates.map((template) => new QuotationPriceTemplateLoadDataCommand(template));
  }
}
