import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Edge materials. */
export class SapwoodLogic extends DWLogic {}
