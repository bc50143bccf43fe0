/*
 * Does for prices what the plan-wide limit load does for limits: finds the templates in use,
 * leaves out those that have their prices and loads the others one command each. `PRICED` has no
 * `STICK`, unlike the list for limits.
 */
import { PartCode } from '@edit/document/codes/PartCode';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { QuotationPriceTemplateLoadDataCommand } from './QuotationPriceTemplateLoadDataCommand';
import { runLoads } from './runLoads';
import { templatesOf } from './templatesOf';

const PRICED = [PartCode.FRAME, PartCode.LEAF, PartCode.FAN, PartCode.CORNER];

/** The price items that the parts of a plan need and that aren't there yet. */
export class QuotationPriceLoadDataCommand extends DWCommand {
  private complete = true;

  constructor(private readonly target: ProjectData) {
    super(false, false);
  }

  get success(): boolean {
    return this.complete;
  }

  override async processExecute(): Promise<void> {
    const templates = templatesOf(this.target, PRICED).filter((template) => !template.quotationPricesSetted);
    const loads = templates.map((template) => new QuotationPriceTemplateLoadDataCommand(template));
    await runLoads(loads);
    // Read after `runLoads` has ended, since each load knows its own success only then. An empty
    // list counts as success.
    this.complete = loads.every((load) => load.success);
  }
}
