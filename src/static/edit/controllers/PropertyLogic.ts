import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The property panel of the selected parts. */
export class PropertyLogic extends DWLogic {}
