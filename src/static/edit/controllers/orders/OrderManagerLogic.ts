import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The list of orders, and binding a plan to one. */
export class OrderManagerLogic extends DWLogic {}
