import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Holes in panes. */
export class GlassHoleLogic extends DWLogic {}
