import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Panes and their technics. */
export class GlassLogic extends DWLogic {}
