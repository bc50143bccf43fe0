import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing mullions freely. */
export class StickFreeLogic extends DWLogic {}
