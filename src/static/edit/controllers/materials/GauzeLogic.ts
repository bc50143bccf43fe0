import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Security mesh. */
export class GauzeLogic extends DWLogic {}
