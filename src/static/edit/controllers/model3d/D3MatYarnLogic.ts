import { DWLogic } from '@edit/framework/commands/DWLogic';

/** 3D materials of insect screens. */
export class D3MatYarnLogic extends DWLogic {}
