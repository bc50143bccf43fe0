import { DWLogic } from '@edit/framework/commands/DWLogic';

/** One model of the window library in detail. */
export class ModelingDetailLogic extends DWLogic {}
