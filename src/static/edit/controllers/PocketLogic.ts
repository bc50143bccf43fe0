import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The casing of the wall opening. */
export class PocketLogic extends DWLogic {}
