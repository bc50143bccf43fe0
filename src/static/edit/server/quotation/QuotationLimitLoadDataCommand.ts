import { PartCode } from '@edit/codes/PartCode';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { PlanTemplatesLoadCommand } from '../plans/PlanTemplatesLoadCommand';
import { templatesOf } from '../plans/templatesOf';
import { QuotationLimitTemplateLoadDataCommand } from './QuotationLimitTemplateLoadDataCommand';

const LIMITED = [PartCode.FRAME, PartCode.STICK, PartCode.LEAF, PartCode.FAN, PartCode.CORNER];

/** The limits of what the parts of a plan may be, as far as they aren't there yet. */
export class QuotationLimitLoadDataCommand extends PlanTemplatesLoadCommand {
  protected override createLoads(): LoadDataCommand[] {
    const templates = templatesOf(this.target, LIMITED).filter((template) => !template.quotationLimitsSetted);
    return templates.map((template) => new QuotationLimitTemplateLoadDataCommand(template));
  }
}
