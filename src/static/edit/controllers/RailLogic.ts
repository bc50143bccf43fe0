import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Stacked fills of a sash. */
export class RailLogic extends DWLogic {}
