import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Insect screens. */
export class YarnLogic extends DWLogic {}
