import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Keyboard shortcuts. */
export class ShortKeyLogic extends DWLogic {}
