import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The catalogue panel and what its items start. */
export class NavigatorLogic extends DWLogic {}
