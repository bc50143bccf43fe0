import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The exploded view. */
export class D3ExplodeLogic extends DWLogic {}
