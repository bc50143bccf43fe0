import { QuotationBudgetData } from '@edit/catalog/quotation/QuotationBudgetData';
import { QuotationLimitData } from '@edit/catalog/quotation/QuotationLimitData';
import { QuotationPriceData } from '@edit/catalog/quotation/QuotationPriceData';
import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { PartCode } from '@edit/codes/PartCode';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { buildDemoStore, type DemoRecord } from '../../../backend/demo/DemoStore';

const KINDS: Readonly<Record<string, string>> = { frame: 'K', stick: 'T', leaf: 'ZS', transfer: 'ZHK', corner: 'ZJL' };

/** Gives the designs of the plan's parts the prices, limits and cut list formulas of the demo store, as their loads do. */
export function addFormulas(plan: ProjectData): void {
  const { budgets, limits, priceItems } = buildDemoStore();
  for (const { template } of plan.parts.toArray()) {
    if (!template) continue;
    const fixed = (template as TemplateFanData).openMode === FanOpenMode.BRIGHT;
    const kind = template.code === PartCode.FAN ? (fixed ? 'D' : 'S') : KINDS[template.code];
    // Corner posts have the same ones in every series.
    const own = ({ type, sys_id = template.bom?.id }: DemoRecord): boolean =>
      type === kind && sys_id === template.bom?.id;
    template.quotationPrices = priceItems.filter(own).map((record) => new QuotationPriceData(record));
    template.quotationBudgets = budgets.filter(own).map((record) => new QuotationBudgetData(record));
    template.quotationLimits = limits.filter(own).map((record) => new QuotationLimitData(record));
  }
}
