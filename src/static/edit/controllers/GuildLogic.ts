import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The guide shown before the first plan. */
export class GuildLogic extends DWLogic {}
