import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Dimension lines and typing into them. */
export class RulerLogic extends DWLogic {}
