import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import { PLAN_UPDATES, type PlanUpdates } from '@edit/workflow/PLAN_UPDATES';
import { KeptCutsUtil } from './budget/KeptCutsUtil';
import { LimitCheckUtil } from './check/LimitCheckUtil';
import { ProjectValidateCommand } from './check/ProjectValidateCommand';
import { registerFormulas } from './formula/registerFormulas';
import { CheckedPlanOutdated } from './outdated/CheckedPlanOutdated';
import { ProjectCheckSchemesOutdated } from './outdated/ProjectCheckSchemesOutdated';
import { ProjectExportPriceCommand } from './price/ProjectExportPriceCommand';

/** Gives the rest of the editor formulas, the check of a plan and its price. */
export function registerQuotation(): void {
  registerFormulas();
  Object.assign(PLAN_UPDATES, {
    checkDatas: () => new CheckedPlanOutdated(),
    checkSchemes: (change) => new ProjectCheckSchemesOutdated(change),
    keepCuts: (plan) => void (plan.cuts = KeptCutsUtil.of(plan)),
    checkLimits: (plan) => LimitCheckUtil.checkAgain(plan),
    validate: (plan, tip) => new ProjectValidateCommand(plan, tip),
  } satisfies PlanUpdates);
  ProjectCalculateCommand.FOLLOW_UPS.price = (plan) => new ProjectExportPriceCommand(plan);
}
