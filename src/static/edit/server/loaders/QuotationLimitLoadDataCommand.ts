/*
 * Collects the templates behind the parts of a plan, skips those whose limits are set and runs one
 * load for each of the rest. Success is known only after the run, as it depends on all of these
 * loads.
 */
import { PartCode } from '@edit/document/codes/PartCode';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { QuotationLimitTemplateLoadDataCommand } from './QuotationLimitTemplateLoadDataCommand';
import { runLoads } from './runLoads';
import { templatesOf } from './templatesOf';

const LIMITED = [PartCode.FRAME, PartCode.STICK, PartCode.LEAF, PartCode.FAN, PartCode.CORNER];

/** The limits of what the parts of a plan may be, as far as they aren't there yet. */
export class QuotationLimitLoadDataCommand extends DWCommand {
  private complete = true;

  constructor(private readonly target: ProjectData) {
    super(false, false);
  }

  get success(): boolean {
    return this.complete;
  }

  override async processExecute(): Promise<void> {
    const templates = templatesOf(this.target, LIMITED).filter((template) => !template.quotationLimitsSetted);
    const loads = templates.map((template) => new QuotationLimitTemplateLoadDataCommand(template));
    await runLoads(loads);
    // One failed load is enough to make this false. With no templates left to load, `every` gives
    // true for the empty list, so the command succeeds without a request.
    this.complete = loads.every((load) => load.success);
  }
}
