import { QuotationVariable } from '@edit/codes/QuotationVariable';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { assign } from '@edit/framework/records/assign';
import type { FormulaFunction } from './FormulaEvalUtil';
import { FunctionsUtil } from './FunctionsUtil';
import { VariableCornerUtil } from './VariableCornerUtil';
import { VariableCurrentUtil } from './VariableCurrentUtil';
import { VariableFanUtil } from './VariableFanUtil';
import { VariableFrameUtil } from './VariableFrameUtil';
import { VariableLeafUtil } from './VariableLeafUtil';
import { VariableProjectUtil } from './VariableProjectUtil';
import { VariableSectionUtil } from './VariableSectionUtil';
import { VariableStickUtil } from './VariableStickUtil';
import { VariableTransferUtil } from './VariableTransferUtil';
import { VariableUtil } from './VariableUtil';

/** Gives the formula language its variables and functions, and lower floors what they need of it. */
export function registerFormulas(): void {
  assign(VariableUtil.PROVIDERS, {
    project: VariableProjectUtil,
    corner: VariableCornerUtil,
    frame: VariableFrameUtil,
    stick: VariableStickUtil,
    transfer: VariableTransferUtil,
    leaf: VariableLeafUtil,
    fan: VariableFanUtil,
    section: VariableSectionUtil,
    current: VariableCurrentUtil,
  });
  const functions = FunctionsUtil as unknown as Readonly<Record<string, FormulaFunction>>;
  for (const name of QuotationVariable.METHODS)
    if (Object.hasOwn(functions, name)) VariableUtil.FUNCTIONS[name] = functions[name]!;
  OrderOptionUtil.formulas = VariableUtil;
}
