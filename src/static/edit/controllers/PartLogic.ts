import { DWLogic } from '@edit/framework/commands/DWLogic';

/** What all parts have in common on the canvas. */
export class PartLogic extends DWLogic {}
