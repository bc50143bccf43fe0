import { DWLogic } from '@edit/framework/commands/DWLogic';

/** The published 3D model. */
export class D3ExportLogic extends DWLogic {}
