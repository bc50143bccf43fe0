import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing mullions inside a sash. */
export class StickFanLogic extends DWLogic {}
