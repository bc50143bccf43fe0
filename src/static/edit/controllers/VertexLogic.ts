import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Dragging the corners of outlines. */
export class VertexLogic extends DWLogic {}
