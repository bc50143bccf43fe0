import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The chosen store. */
export class DealerLogic extends DWLogic {}
