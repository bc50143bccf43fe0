import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Processing drawings of bars. */
export class ProcessLogic extends DWLogic {}
