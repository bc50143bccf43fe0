import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Hardware. */
export class MetalLogic extends DWLogic {}
