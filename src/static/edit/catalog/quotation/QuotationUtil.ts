import { NoInstance } from '@edit/framework/core/NoInstance';
import type { QuotationBudgetData } from './QuotationBudgetData';

/** Small questions about the texts of formulas. */
export class QuotationUtil extends NoInstance {
  /** Pieces of names that tell a formula about the fills of sashes: in the one that names the item, ... */
  static readonly VARIALBES_FILL: readonly string[] = ['blfa', 'sw'];
  /** ... and in those of count, colour and sizes. */
  static readonly VARIALBES_OTHE: readonly string[] = ['blfanum', 'swnum', 'szhcnt', 'fggd'];

  /** Whether the text is the variable, with or without an index behind it. */
  static isDynaVar(text: string, name: string): boolean {
    return text.startsWith(name) && !Number.isNaN(Number(text.slice(name.length)));
  }

  static theoremFans(budget: QuotationBudgetData): boolean {
    const { formulaCount, formulaColor, formulaLength, formulaWidth, formulaHeight } = budget;
    const others = [formulaCount, formulaColor, formulaLength, formulaWidth, formulaHeight];
    return (
      QuotationUtil.VARIALBES_FILL.some((piece) => budget.formulaProfileID.includes(piece)) ||
      others.some((text) => QuotationUtil.VARIALBES_OTHE.some((piece) => text.includes(piece)))
    );
  }
}
