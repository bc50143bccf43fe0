import { DWLogic } from '@edit/framework/commands/DWLogic';

/** 3D materials of glass technics. */
export class D3MatTechnicsLogic extends DWLogic {}
