import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Processing drawings of fills. */
export class FillProcessLogic extends DWLogic {}
