import { DWLogic } from '@edit/framework/commands/DWLogic';

/** 3D materials of panes. */
export class D3MatGlassLogic extends DWLogic {}
