import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Dragging and bending edges. */
export class EdgeLogic extends DWLogic {}
