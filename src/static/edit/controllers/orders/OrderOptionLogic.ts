import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Options of an order. */
export class OrderOptionLogic extends DWLogic {}
