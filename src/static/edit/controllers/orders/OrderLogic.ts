import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Placing an order. */
export class OrderLogic extends DWLogic {}
