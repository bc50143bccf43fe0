import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The 3D preview of the plan. */
export class D3PreviewlLogic extends DWLogic {}
