import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The selection on the canvas. */
export class SelectLogic extends DWLogic {}
