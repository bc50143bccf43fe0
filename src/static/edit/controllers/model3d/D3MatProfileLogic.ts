import { DWLogic } from '@edit/framework/commands/DWLogic';

/** 3D materials of profiles. */
export class D3MatProfileLogic extends DWLogic {}
