import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Walls around the opening. */
export class WallLogic extends DWLogic {}
