import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The top menu and printing. */
export class MenuLogic extends DWLogic {}
