import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The canvas: redrawing areas and parts. */
export class SketchLogic extends DWLogic {}
