import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Drawing frames. */
export class FrameLogic extends DWLogic {}
