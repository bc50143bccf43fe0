import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Context menus. */
export class ShortcutLogic extends DWLogic {}
