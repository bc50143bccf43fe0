import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The user's preferences. */
export class SettingLogic extends DWLogic {}
