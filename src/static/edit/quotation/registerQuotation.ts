import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import { QuotationLimitLoadDataCommand } from '@edit/server/quotation/QuotationLimitLoadDataCommand';
import { PLAN_UPDATES, type PlanUpdates } from '@edit/workflow/PLAN_UPDATES';
import { ProjectPreValidateCommand } from '@edit/workflow/ProjectPreValidateCommand';
import { ProjectExportBudgetCommand } from './budget/ProjectExportBudgetCommand';
import { LimitCheckUtil } from './check/LimitCheckUtil';
import { ProjectValidateCommand } from './check/ProjectValidateCommand';
import { registerFormulas } from './formula/registerFormulas';
import { VariableProjectUtil } from './formula/VariableProjectUtil';
import { ProjectCheckDatasOutdatedOutdated } from './outdated/ProjectCheckDatasOutdatedOutdated';
import { ProjectCheckSchemesOutdated } from './outdated/ProjectCheckSchemesOutdated';
import { ProjectExportPriceCommand } from './price/ProjectExportPriceCommand';

/** Gives the rest of the editor formulas, the check of a plan and its price. */
export function registerQuotation(): void {
  registerFormulas();
  VariableProjectUtil.listBars = (plan) => ProjectExportBudgetCommand.listBars(plan);
  Object.assign(PLAN_UPDATES, {
    checkDatas: () => new ProjectCheckDatasOutdatedOutdated(),
    checkSchemes: (change) => new ProjectCheckSchemesOutdated(change),
    checkLimits: (plan) => LimitCheckUtil.checkAgain(plan),
    validate: (plan, tip) => new ProjectValidateCommand(plan, tip),
  } satisfies PlanUpdates);
  ProjectPreValidateCommand.createLimitLoader = (plan) => new QuotationLimitLoadDataCommand(plan);
  ProjectCalculateCommand.FOLLOW_UPS.price = (plan) => new ProjectExportPriceCommand(plan);
}
