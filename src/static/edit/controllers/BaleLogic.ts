import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Module numbers. */
export class BaleLogic extends DWLogic {}
