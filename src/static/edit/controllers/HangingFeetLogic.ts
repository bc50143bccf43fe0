import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Hanging feet. */
export class HangingFeetLogic extends DWLogic {}
