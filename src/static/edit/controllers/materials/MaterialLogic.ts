import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Colours. */
export class MaterialLogic extends DWLogic {}
