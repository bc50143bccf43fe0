import type { BudgetAccessLenData } from '@edit/quotation/budget/BudgetAccessLenData';
import type { Panel } from './Panel';

/** Editor of a line that the user adds to the cut list, or changes there. */
export interface LineEditor<T extends BudgetAccessLenData> extends Panel {
  /** A copy: the list has its own until the editor is confirmed. */
  data: T | null;
  /** What the profile is called in it. */
  label: string;
  reset(): void;
}
