import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Notes on the drawing. */
export class TextLogic extends DWLogic {}
