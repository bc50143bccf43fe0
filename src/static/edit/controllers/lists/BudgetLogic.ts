/*
 * Shows the budget panel and renews its list in a chain of commands: validate or load, calculate
 * if needed, export, then hand the result to the panel. Each command starts the next through its
 * end event, so the plan can change in between and is compared with the current one before going
 * on.
 */
import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import { ValidateStateConsts } from '@edit/document/codes/ValidateStateConsts';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { ProjectPreValidateCommand } from '@edit/workflow/ProjectPreValidateCommand';

/** The cut and material list. */
export class BudgetLogic extends DWLogic {
  /** Opens the panel at once, and brings the list up to date. */
  displayView(visible: boolean): void {
    const { plan, views } = this;
    this.logics.design.displayView(views.budget, visible);
    if (!visible) return;
    // The list as it stands shows first, and stays if nothing has to be renewed.
    views.budget?.setData(plan?.budget ?? null);
    const { FAILED, UN_CHECKED } = ValidateStateConsts;
    // An empty plan, or one that is unchecked or has failed its check, isn't renewed.
    if (plan && !plan.empty && ![UN_CHECKED, FAILED].includes(plan.passValidate as never)) this.bringUpToDate(plan);
  }

  /** Each step begins when the one before has made it possible. */
  private bringUpToDate(plan: ProjectData): void {
    const next = (): void => {
      // Validation may just have failed, or another plan may have been opened meanwhile; either
      // ends the chain.
      if (plan !== this.plan || plan.passValidate === ValidateStateConsts.FAILED) return;
      if (plan.needCalculate) this.run(new ProjectCalculateCommand(plan), () => this.exportList(plan));
      else this.exportList(plan);
    };
    if (plan.needValidate) this.run(new ProjectValidateCommand(plan), next);
    else if (plan.needCalculate || plan.needBudget || !plan.budget) {
      // A list that lacks what couldn't be loaded would look complete.
      const load = new ProjectPreValidateCommand(plan);
      // Unlike validation, a load that fails stops here, and the panel keeps what it shows.
      this.run(load, () => load.success && next());
    }
  }

  private exportList(plan: ProjectData): void {
    if (plan !== this.plan) return;
    this.run(new ProjectExportBudgetCommand(plan), () => this.views.budget?.setData(plan.budget));
  }

  private run(command: DWCommand, then: () => void): void {
    // Listening has to begin before the command runs, or one that ends within `execute` would go
    // unheard and the chain would stop.
    command.addEventListener(CommandEvent.COMMAND_END, then);
    this.execute(command);
  }
}
