import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Frames that are bent in plan. */
export class ElevationArcLogic extends DWLogic {}
