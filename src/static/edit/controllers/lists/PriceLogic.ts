import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The price panel. */
export class PriceLogic extends DWLogic {}
