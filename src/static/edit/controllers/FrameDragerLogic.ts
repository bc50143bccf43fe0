import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The handles that resize a frame. */
export class FrameDragerLogic extends DWLogic {}
