import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import type { SchemeFrameData } from '@edit/catalog/resources/SchemeFrameData';
import type { SchemeLeafData } from '@edit/catalog/resources/SchemeLeafData';
import type { SchemeStickData } from '@edit/catalog/resources/SchemeStickData';
import { DesignLogic } from '@edit/controllers/panels/DesignLogic';
import { FrameApplySchemeCommand } from '@edit/details/FrameApplySchemeCommand';
import { LeafApplySchemeCommand } from '@edit/details/LeafApplySchemeCommand';
import { StickApplySchemeCommand } from '@edit/details/StickApplySchemeCommand';
import { QuotationLimitLoadDataCommand } from '@edit/server/loaders/QuotationLimitLoadDataCommand';
import { PLAN_UPDATES, type PlanUpdates } from '@edit/workflow/PLAN_UPDATES';
import { ProjectPreValidateCommand } from '@edit/workflow/ProjectPreValidateCommand';
import { ProjectValidateCommand } from './check/ProjectValidateCommand';
import { registerFormulas } from './formula/registerFormulas';
import { ProjectCheckDatasOutdatedOutdated } from './outdated/ProjectCheckDatasOutdatedOutdated';
import { ProjectCheckSchemesOutdated } from './outdated/ProjectCheckSchemesOutdated';
import { ProjectExportPriceCommand } from './price/ProjectExportPriceCommand';

/** Gives the rest of the editor formulas, the check of a plan and its price. */
export function registerQuotation(): void {
  registerFormulas();
  Object.assign(PLAN_UPDATES, {
    applyFrame: (frame) => new FrameApplySchemeCommand(frame, frame.scheme as SchemeFrameData, true),
    applyStick: (stick) => new StickApplySchemeCommand(stick, stick.scheme as SchemeStickData),
    applyLeaf: (leaf) => new LeafApplySchemeCommand(leaf, leaf.scheme as SchemeLeafData, true),
    checkDatas: () => new ProjectCheckDatasOutdatedOutdated(),
    checkSchemes: (change) => new ProjectCheckSchemesOutdated(change),
  } satisfies PlanUpdates);
  DesignLogic.createValidation = (plan, tip) => new ProjectValidateCommand(plan, tip);
  ProjectPreValidateCommand.createLimitLoader = (plan) => new QuotationLimitLoadDataCommand(plan);
  ProjectCalculateCommand.FOLLOW_UPS.price = (plan) => new ProjectExportPriceCommand(plan);
}
