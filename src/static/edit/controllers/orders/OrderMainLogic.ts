import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Orders that are split into goods lines. */
export class OrderMainLogic extends DWLogic {}
