import { DWLogic } from '@edit/framework/commands/DWLogic';

/** 3D materials of security mesh. */
export class D3MatGauzeLogic extends DWLogic {}
