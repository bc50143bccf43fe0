import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing mullions. */
export class StickLogic extends DWLogic {}
