import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The customer of the plan. */
export class CustomerLogic extends DWLogic {}
