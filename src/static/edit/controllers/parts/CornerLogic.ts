import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Corner posts. */
export class CornerLogic extends DWLogic {}
