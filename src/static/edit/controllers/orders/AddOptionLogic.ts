import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Where a new frame or corner post is joined. */
export class AddOptionLogic extends DWLogic {}
