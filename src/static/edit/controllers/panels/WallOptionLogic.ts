import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Where a new wall is placed. */
export class WallOptionLogic extends DWLogic {}
