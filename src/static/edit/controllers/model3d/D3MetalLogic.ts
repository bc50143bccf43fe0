import { DWLogic } from '@edit/framework/commands/DWLogic';

/** 3D models of hardware. */
export class D3MetalLogic extends DWLogic {}
