import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Pictures placed on the drawing. */
export class ImageLogic extends DWLogic {}
