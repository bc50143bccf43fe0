import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';

/** Asks for the height of the hanging feet. */
const FEET = 'djgd';

/** What is asked of frames and corner posts before they are ordered. */
export class OrderOptionLogic extends DWLogic {
  /** Options that depend on it begin anew. @param value blank for the usual answer */
  changeOption(option: OrderOptionData, value: string): void {
    const { host, template, variable } = option;
    option.value = value.trim() ? value : (template?.valueDefault ?? '');
    if (variable === FEET && host === this.plan?.mainFrame)
      this.logics.hangingFeet.changeHeight(Number(option.value) || 0);
    const options = host?.orderOptions ?? [];
    for (const later of options.slice(options.indexOf(option) + 1)) {
      const formula = later.template?.formula;
      if (formula && template && VariableUtil.list(formula).includes(template.variable))
        later.value = later.options?.[0] ?? '';
    }
    this.logics.project.invalidateSave();
    this.logics.project.invalidateValidate();
  }
}
