import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Leaves and their division into sashes. */
export class LeafLogic extends DWLogic {}
