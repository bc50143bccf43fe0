import { DWLogic } from '@edit/framework/commands/DWLogic';

/** 3D materials of walls. */
export class D3MatWallLogic extends DWLogic {}
