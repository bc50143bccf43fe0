import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Mullions that cross one another. */
export class CrossLogic extends DWLogic {}
