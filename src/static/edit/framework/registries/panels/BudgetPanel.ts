import type { BudgetData } from '@edit/quotation/budget/BudgetData';
import type { Panel } from './Panel';

/** The cut and material list. */
export interface BudgetPanel extends Panel {
  /** Shows the list as it is now. */
  setData(budget: BudgetData | null): void;
  /** The list is being brought up to date. */
  setBusy(busy: boolean): void;
  /** Leads to one of the lists, from 0; to the top without such a list. */
  switchTab(index: number): void;
}
