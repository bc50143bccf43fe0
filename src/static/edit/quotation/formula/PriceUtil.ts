import type { FormulaResult } from '@edit/document/parts/OrderOptionUtil';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { Code, Value } from './FormulaTreeUtil';
import { VariableUtil } from './VariableUtil';

/** Computes the price of a line. */
export class PriceUtil extends NoInstance {
  /** The formula reads unit price and quantity as `univalent` and `count`. */
  static price(
    formula: string,
    univalent: unknown,
    count: unknown,
    part: PartData | null,
    project: ProjectData | null,
    given: Readonly<Record<string, number>> = {},
  ): FormulaResult {
    return VariableUtil.value(formula, part, project, 0, true, {
      ...given,
      univalent: asNumber(univalent),
      count: asNumber(count),
    });
  }
}

/** Formulas may yield a number as text; in a price it counts as the number. */
const asNumber = (value: unknown): Value | Code =>
  typeof value === 'string' ? { code: value } : ((value ?? null) as Value);
