import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The plan view with its rulers. */
export class PlanformLogic extends DWLogic {}
