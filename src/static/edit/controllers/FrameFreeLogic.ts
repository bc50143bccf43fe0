import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing frames, walls and holes freely. */
export class FrameFreeLogic extends DWLogic {}
