import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The open plan: what is stale, saving, validating. */
export class ProjectLogic extends DWLogic {}
