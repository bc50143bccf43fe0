import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Profiles that depend on conditions. */
export class ExpressionLogic extends DWLogic {}
