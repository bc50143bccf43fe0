import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { VariableUtil } from '@edit/quotation/formula/VariableUtil';

/** Asks for the height of the hanging feet. */
const FEET = 'djgd';

/** What is asked of frames and corner posts before they are ordered. */
export class OrderOptionLogic extends DWLogic {
  /** Keeps an answer while it is typed, since the page may end. `changeOption` does what follows from it. */
  typeOption(option: OrderOptionData, text: string): void {
    if (!text.trim()) return; // an empty answer becomes the usual one
    option.value = text;
    this.logics.project.invalidateSave();
  }

  /** Changes where the window goes, in the plan and in its order line. */
  changeInstall(place: string): void {
    const { config, logics, plan } = this;
    if (!plan) return;
    plan.install = config.order.rec.install = place;
    logics.project.invalidateSave();
  }

  /** Options that depend on it begin anew, and so do those that depend on them. @param value blank for the usual answer */
  changeOption(option: OrderOptionData, value: string): void {
    const { host, template } = option;
    this.answer(option, value.trim() ? value : (template?.valueDefault ?? ''));
    const changed = new Set(template ? [template.variable] : []);
    const options = host?.orderOptions ?? [];
    for (const later of options.slice(options.indexOf(option) + 1)) {
      const { formula, variable } = later.template ?? {};
      if (!formula || !VariableUtil.list(formula).some((name) => changed.has(name))) continue;
      const before = later.value;
      this.answer(later, later.options?.[0] ?? '');
      if (variable && later.value !== before) changed.add(variable);
    }
    this.logics.project.invalidateDesign();
  }

  private answer(option: OrderOptionData, value: number | string): void {
    option.value = value;
    if (option.variable === FEET && option.host === this.plan?.mainFrame)
      this.logics.hangingFeet.changeHeight(Number(option.value) || 0);
  }
}
