import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The connection to the server. */
export class NetStatusLogic extends DWLogic {}
