import type { BudgetData } from '@edit/quotation/budget/BudgetData';
import type { Panel } from './Panel';

/** The cut and material list. */
export interface BudgetPanel extends Panel {
  /** Shows the list as it is now. */
  /** @param formerSizes from when the plan was saved, by the ids of lines that come out in others */
  setData(budget: BudgetData | null, formerSizes?: ReadonlyMap<string, string>): void;
  /** The list is being brought up to date. */
  setBusy(busy: boolean): void;
  /** Leads to one of the lists, from 0; to the top without such a list. */
  switchTab(index: number): void;
}
