import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The window library. */
export class ModelingLogic extends DWLogic {}
